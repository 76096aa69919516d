using System.Text;

namespace KivoChess.Engine;

/// <summary>Consecutive glyphs with the same font and the same tags.</summary>
internal readonly record struct GlyphRun(Face Face, TextLook Look, int First, int End);

/// <summary>
/// A text converted to glyphs, measured for text size 1. If the size or width of the label changes, only the lines have
/// to be broken again. Each glyph knows the index of its character in the original text, including tags.
/// </summary>
internal sealed class ShapedText
{
    private static readonly Rune _invisible = new('\u200B');

    /// <summary>First of the joined Arabic letter forms. Text with these letters has already been shaped.</summary>
    private const char FirstArabicForm = '\uFB50';

    /// <summary>Last of the joined Arabic letter forms.</summary>
    private const char LastArabicForm = '\uFEFE';

    private char[] _characters = [];

    public string Text { get; private set; } = "";

    /// <summary>
    /// Whether the text is read from right to left. Its characters are still drawn from left to right.
    /// </summary>
    public bool IsRightToLeft { get; private set; }
    public List<Glyph> Glyphs { get; } = [];
    public List<GlyphRun> Runs { get; } = [];

    public void Shape(string text, FontStyle style, bool withTags = true)
    {
        Text = text;
        IsRightToLeft = text.AsSpan().ContainsAnyInRange(FirstArabicForm, LastArabicForm);
        Glyphs.Clear();
        Runs.Clear();
        if (_characters.Length < text.Length)
            _characters = new char[Math.Max(text.Length, 32)];

        Tags? tags = null;
        var start = 0;
        for (var at = withTags ? text.IndexOf('<') : -1; at >= 0; at = text.IndexOf('<', at))
        {
            tags ??= new();
            var look = tags.Look;
            var length = tags.Read(text.AsSpan(at));
            if (length > 0)
            {
                ShapePiece(start, at, look, style);
                start = at + length;
            }
            at += Math.Max(length, 1);
        }
        ShapePiece(start, text.Length, tags?.Look ?? default, style);
    }

    /// <summary>Shapes the text between two tags, and starts a new run wherever another font is needed.</summary>
    private void ShapePiece(int start, int end, TextLook look, FontStyle style)
    {
        Face? face = null;
        for (var at = start; at < end; )
        {
            var (character, length) = ReadCharacter(at, end);
            character.EncodeToUtf16(_characters.AsSpan(at));
            var next = style.FaceFor(character, face);
            if (next != face && face is not null)
            {
                AddRun(face, start, at, look);
                start = at;
            }
            face = next;
            at += length;
        }
        if (face is not null)
            AddRun(face, start, end, look);
    }

    private void AddRun(Face face, int start, int end, TextLook look)
    {
        var first = Glyphs.Count;
        face.Shape(_characters.AsSpan(start, end - start), start, look.Size ?? 0, Glyphs);
        Runs.Add(new(face, look, first, Glyphs.Count));
    }

    /// <summary>
    /// Returns the next character as it is drawn. Half a surrogate pair becomes the replacement character, and control
    /// characters become invisible.
    /// </summary>
    private (Rune Character, int Length) ReadCharacter(int at, int end)
    {
        if (
            Rune.DecodeFromUtf16(Text.AsSpan(at, end - at), out var character, out var length)
            != System.Buffers.OperationStatus.Done
        )
            return (Rune.ReplacementChar, 1);
        if (character.Value == '\t')
            return (new(' '), length);
        return (Rune.IsControl(character) ? _invisible : character, length);
    }
}
