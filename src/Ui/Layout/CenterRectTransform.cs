using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Keeps its box vertically in the middle between two other boxes of the same parent.</summary>
[PackSafe]
public sealed class CenterRectTransform : Component, IFrameHook
{
    private const float MinMovement = 0.01f; // smaller movements of the two boxes are ignored

    [Authored]
    private Box? _topBorder;

    [Authored]
    private Box? _bottomBorder;
    private float? _middle;

    protected override void OnCreated() => Center();

    void IFrameHook.OnFrame() => Center();

    private void Center()
    {
        if (_topBorder is not { } top || _bottomBorder is not { } bottom)
            return;
        var middle = (top.Position.Y + top.Rect.Bottom + bottom.Position.Y + bottom.Rect.Top) / 2;
        if (_middle is { } known && MathF.Abs(middle - known) < MinMovement)
            return;
        _middle = middle;
        Box.Position = Box.Position with { Y = middle };
    }
}
