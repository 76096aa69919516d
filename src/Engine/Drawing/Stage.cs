using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Draws all child nodes as if they were a single visual, with a drawing order of their own. This can show a part of
/// the chess board inside a window. The content receives no touches, because the stage takes them.
/// </summary>
public sealed class Stage : Visual
{
    private readonly DrawList _list = new();

    internal void Build() => _list.BuildFromChildren(Node);

    internal void FindChanges(ScreenRegions regions, in Matrix3x2 toSurface, float opacity) =>
        _list.FindChanges(regions, toSurface, opacity);

    protected override void Draw(in Pen pen) => pen.Draw(_list);
}
