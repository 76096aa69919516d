using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>What a <see cref="RowList"/> shows. Asked only for the rows in view, except for their lengths, which it wants to know all.</summary>
public interface IRowSource
{
    int Count { get; }

    /// <summary>The template of a row: a line of text, a heading, a shelf. Rows of one template take turns.</summary>
    Component TemplateOf(int index);

    /// <summary>How high the row is, or how wide in a list that goes sideways. Null: as its template.</summary>
    float? LengthOf(int index) => null;

    /// <summary>The row comes into view, or what it shows has changed. It may have shown another index before.</summary>
    void Fill(Component row, int index);

    /// <summary>The row went out of view and may let go of what it holds, such as a large picture.</summary>
    void Release(Component row) { }
}

/// <summary>Rows that all look alike.</summary>
public sealed class Rows<TRow>(TRow template, Func<int> count, Action<TRow, int> fill) : IRowSource where TRow : Component
{
    public int Count => count();
    public Component TemplateOf(int index) => template;
    public void Fill(Component row, int index) => fill((TRow)row, index);
}
