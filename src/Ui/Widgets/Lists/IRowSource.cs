using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Provides the rows of a <see cref="RowList"/>. Only visible rows are requested, but the lengths of all rows.
/// </summary>
public interface IRowSource
{
    int Count { get; }

    /// <summary>
    /// Returns the template for a row, for example for a line of text or a heading. The list reuses rows that have the
    /// same template.
    /// </summary>
    Component TemplateOf(int index);

    /// <summary>
    /// Returns the height of a row, or its width in a horizontal list. Null means the size of the template.
    /// </summary>
    float? LengthOf(int index) => null;

    /// <summary>
    /// Fills a row when it becomes visible or its data has changed. The row may have been used for another index
    /// before.
    /// </summary>
    void Fill(Component row, int index);

    /// <summary>Called when a row is no longer visible, to release data such as a large picture.</summary>
    void Release(Component row) { }
}

/// <summary>Rows that all use the same template.</summary>
public sealed class Rows<TRow>(TRow template, Func<int> count, Action<TRow, int> fill) : IRowSource
    where TRow : Component
{
    public int Count => count();

    public Component TemplateOf(int index) => template;

    public void Fill(Component row, int index) => fill((TRow)row, index);
}
