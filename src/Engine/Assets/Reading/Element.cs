using System.Xml;

namespace KivoChess.Engine;

/// <summary>
/// XML element of a template or data file, with its line number for messages. Objects start with an upper-case letter,
/// fields with a lower-case one.
/// </summary>
internal sealed class Element(string name, int line)
{
    public const int MaxLevels = 64;
    public const int MaxFileBytes = 4 << 20;

    // Forbids references to other files, and entities that expand to huge texts, because the file may come from a
    // hostile source.
    private static readonly XmlReaderSettings _settings = new()
    {
        DtdProcessing = DtdProcessing.Prohibit,
        XmlResolver = null,
        MaxCharactersInDocument = MaxFileBytes,
        IgnoreComments = true,
        IgnoreProcessingInstructions = true,
        IgnoreWhitespace = true,
    };

    public string Name => name;
    public int Line => line;
    public List<(string Name, string Text)> Attributes { get; } = [];
    public List<Element> Children { get; } = [];
    public string Text { get; private set; } = "";
    public bool IsObject => char.IsAsciiLetterUpper(name[0]);

    public string? this[string attribute]
    {
        get
        {
            foreach (var (key, text) in Attributes)
                if (key == attribute)
                    return text;
            return null;
        }
    }

    /// <summary>Reads the whole file, or only the attributes of its first element.</summary>
    public static Element Read(string file, byte[] content, bool headOnly = false)
    {
        if (content.Length > MaxFileBytes)
            throw new AssetException($"{file}: longer than {MaxFileBytes >> 20} MB");
        try
        {
            using var reader = XmlReader.Create(new MemoryStream(content), _settings);
            reader.MoveToContent();
            return Read(reader, file, headOnly);
        }
        catch (XmlException problem)
        {
            var text = problem.Message;
            // Removes the line number from the message, because the new exception adds it again.
            var place = text.LastIndexOf(" Line ", StringComparison.Ordinal);
            throw new AssetException(file, Math.Max(problem.LineNumber, 1), place > 0 ? text[..place] : text);
        }
    }

    private static Element Read(XmlReader reader, string file, bool headOnly)
    {
        var element = new Element(reader.Name, ((IXmlLineInfo)reader).LineNumber);
        if (reader.Depth >= MaxLevels)
            throw new AssetException(file, element.Line, $"more than {MaxLevels} levels");
        while (reader.MoveToNextAttribute())
            element.Attributes.Add((reader.Name, reader.Value));
        reader.MoveToElement();
        if (headOnly || reader.IsEmptyElement)
            return element;
        while (reader.Read() && reader.NodeType != XmlNodeType.EndElement)
        {
            if (reader.NodeType == XmlNodeType.Element)
                element.Children.Add(Read(reader, file, headOnly: false));
            else if (element.Text.Length == 0)
                element.Text = reader.Value.Trim();
            else
                throw new AssetException(
                    file,
                    ((IXmlLineInfo)reader).LineNumber,
                    $"the text of <{element.Name}> is interrupted"
                );
        }
        return element;
    }
}
