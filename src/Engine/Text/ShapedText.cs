using System.Text;

namespace KivoChess.Engine;

/// <summary>Glyphs that follow each other out of one face with one look.</summary>
internal readonly record struct GlyphRun(Face Face, TextLook Look, int First, int End);

/// <summary>
/// A text as glyphs, in measures for size 1: a new size or width only breaks the lines again.
/// Each glyph knows its character in the text as it was given, tags included.
/// </summary>
internal sealed class ShapedText
{
    private static readonly Rune _invisible = new('\u200B');

    /// <summary>The forms in which Arabic letters arrive that were put into visual order.</summary>
    private const char FirstArabicForm = '\uFB50', LastArabicForm = '\uFEFE';

    private char[] _characters = [];

    public string Text { get; private set; } = "";

    /// <summary>The text begins at the right, though its characters are drawn from the left.</summary>
    public bool IsRightToLeft { get; private set; }
    public List<Glyph> Glyphs { get; } = [];
    public List<GlyphRun> Runs { get; } = [];

    public void Shape(string text, FontStyle style, bool withTags = true)
    {
        Text = text;
        IsRightToLeft = text.AsSpan().ContainsAnyInRange(FirstArabicForm, LastArabicForm);
        Glyphs.Clear();
        Runs.Clear();
        if (_characters.Length < text.Length) _characters = new char[Math.Max(text.Length, 32)];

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

    /// <summary>Cuts a piece between two tags where another face has to take over.</summary>
    private void ShapePiece(int start, int end, TextLook look, FontStyle style)
    {
        Face? face = null;
        for (var at = start; at < end;)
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
        if (face is not null) AddRun(face, start, end, look);
    }

    private void AddRun(Face face, int start, int end, TextLook look)
    {
        var first = Glyphs.Count;
        face.Shape(_characters.AsSpan(start, end - start), start, look.Size ?? 0, Glyphs);
        Runs.Add(new(face, look, first, Glyphs.Count));
    }

    /// <summary>The next character as it is drawn: half a surrogate pair as the sign for unreadable ones, control characters as nothing.</summary>
    private (Rune Character, int Length) ReadCharacter(int at, int end)
    {
        if (Rune.DecodeFromUtf16(Text.AsSpan(at, end - at), out var character, out var length) != System.Buffers.OperationStatus.Done)
            return (Rune.ReplacementChar, 1);
        if (character.Value == '\t') return (new(' '), length);
        return (Rune.IsControl(character) ? _invisible : character, length);
    }
}
