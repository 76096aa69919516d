using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Keeps its box in the middle between two others of the same parent, one above and one below.</summary>
public sealed class CenterRectTransform : Component, IFrameHook
{
    private const float Nothing = 0.01f;    // borders that moved less have not moved

    [Authored] private Box? _topBorder, _bottomBorder;
    private float _previousTop, _previousBottom;

    protected override void OnCreated() => Center();

    void IFrameHook.OnFrame() => Center();

    private void Center()
    {
        if (_topBorder is not { } top || _bottomBorder is not { } bottom || Node.Parent is not Box parent) return;
        var (a, b) = (top.Offset.Y, bottom.Offset.Y);
        if (MathF.Abs(a - _previousTop) < Nothing && MathF.Abs(b - _previousBottom) < Nothing) return;
        (_previousTop, _previousBottom) = (a, b);
        var height = parent.Size.Y;
        var upper = a + height * top.Anchors.Max.Y - top.Size.Y * (1 - top.Pivot.Y);
        var lower = b + height * bottom.Anchors.Min.Y + bottom.Size.Y * (1 - bottom.Pivot.Y);
        Box.Offset = Box.Offset with { Y = (lower + upper) / 2 - height * Box.Anchors.Min.Y };
    }
}
