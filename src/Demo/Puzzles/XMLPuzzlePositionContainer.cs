/*
 * Converts a puzzle between the bytes of an XML file and a name with a list of positions. Read
 * accepts missing elements, so its caller has to reject a puzzle without positions. ToBytes writes
 * the structure that Read expects.
 */
using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace KivoChess.Demo;

/// <summary>Content of a puzzle file: the first position, and the position after each half-move.</summary>
/// <param name="Positions">The first one as FEN, the others as FEN or EPD.</param>
public sealed record XMLPuzzlePositionContainer(string Name, IReadOnlyList<string> Positions)
{
    private const string TopRoot = "PuzzleLevel";
    private const string InnerRoot = "BoardPositions";
    private const string PositionElement = "Position";
    private const string MoveCountAttribute = "moveCount";
    private const string FenElement = "FENorEPD";

    /// <exception cref="XmlException">The file is not valid XML.</exception>
    public static XMLPuzzlePositionContainer Read(byte[] file)
    {
        // Skips a document type declaration, which the default settings would reject with an
        // XmlException.
        using var reader = XmlReader.Create(new MemoryStream(file), new() { DtdProcessing = DtdProcessing.Ignore });
        var top = XDocument.Load(reader).Element(TopRoot);
        // A position without text stays in the list as an empty string, so the later ones keep
        // their index.
        return new(
            top?.Attribute("name")?.Value ?? "",
            [
                .. top?.Element(InnerRoot)
                    ?.Elements(PositionElement)
                    .Select(static position => FenText.NormalizeSpaces(position.Element(FenElement)?.Value ?? ""))
                    ?? [],
            ]
        );
    }

    public byte[] ToBytes()
    {
        // The count is 0 for the starting position and 1 after the first half-move. Read ignores
        // it and relies on the order.
        var positions = Positions.Select(
            static (position, index) =>
                new XElement(
                    PositionElement,
                    new XAttribute(MoveCountAttribute, index.ToString(CultureInfo.InvariantCulture)),
                    new XElement(FenElement, position)
                )
        );
        // XElement skips null content, so an empty name writes no attribute.
        var document = new XDocument(
            new XElement(
                TopRoot,
                Name.Length > 0 ? new XAttribute("name", Name) : null,
                new XElement(InnerRoot, positions)
            )
        );
        using var file = new MemoryStream();
        document.Save(file);
        return file.ToArray();
    }
}
