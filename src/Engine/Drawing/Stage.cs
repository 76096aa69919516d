using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// What stands below it keeps its drawing orders to itself: for everything outside, it is one thing that lies where the stage
/// lies. So a piece of the board can be a part of a window. It is only to be looked at; touches reach the stage and go no further.
/// </summary>
public sealed class Stage : Visual
{
    private readonly DrawList _list = new();

    internal void Build() => _list.BuildBelow(Node);

    internal void FindChanges(PictureParts parts, in Matrix3x2 toSurface, float strength) => _list.FindChanges(parts, toSurface, strength);

    protected override void Draw(in Pen pen) => pen.Draw(_list);
}
