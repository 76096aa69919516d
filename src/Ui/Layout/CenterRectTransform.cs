using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Keeps its box in the middle between two others of the same parent, one above and one below.</summary>
[PackSafe]
public sealed class CenterRectTransform : Component, IFrameHook
{
    private const float MinMovement = 0.01f;    // an edge that moved less has not moved

    [Authored] private Box? _topBorder, _bottomBorder;
    private float? _middle;

    protected override void OnCreated() => Center();

    void IFrameHook.OnFrame() => Center();

    private void Center()
    {
        if (_topBorder is not { } top || _bottomBorder is not { } bottom) return;
        var middle = (top.Position.Y + top.Rect.Bottom + bottom.Position.Y + bottom.Rect.Top) / 2;
        if (_middle is { } known && MathF.Abs(middle - known) < MinMovement) return;
        _middle = middle;
        Box.Position = Box.Position with { Y = middle };
    }
}
