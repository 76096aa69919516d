using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Fits its box between the system bars. In a window that is wider than the tablet's screen which the game assumes, the
/// box stays in the middle.
/// </summary>
[PackSafe]
public sealed class SafeAreaContent : SafeAreaBase
{
    [Authored]
    private bool _manualApply;

    [Authored]
    private bool _ignoreTop;

    [Authored]
    private bool _ignoreBottom; // whether the content also fills the area behind the system bar at the bottom

    /// <summary>
    /// Difference between the original size of the box and that of its parent, whose size changes with the window.
    /// </summary>
    private Vector2? _extraSize;

    /// <summary>Height of the areas that the system covers at the bottom and at the top, in units of the box.</summary>
    public float BottomSafeAreaSize { get; set; }
    public float TopSafeAreaSize { get; set; }

    protected override void OnStarted()
    {
        if (!_manualApply)
            Apply();
    }

    public override void Apply()
    {
        if (Box.Parent is not Box parent)
            return;
        _extraSize ??= Box.Size - parent.Size;
        var full = parent.Size + _extraSize.Value;
        var safe = ScreenUtils.ScaledSafeArea(new Rect(0, 0, full.X, full.Y));
        // A window can be taller than the tablet's screen which the game assumes. The safe area then also excludes the
        // additional height, which is not covered by a system bar.
        var margin = (World.Screen.Pixels - World.Screen.PixelsWithoutMargin) / 2 * full / World.Screen.Pixels;
        BottomSafeAreaSize = safe.Bottom;
        TopSafeAreaSize = full.Y - safe.Top - margin.Y;
        var inset = _ignoreBottom ? 0 : BottomSafeAreaSize;
        Box.Place(Edge.Bottom, inset, full.Y - inset - (_ignoreTop ? 0 : TopSafeAreaSize));
        Box.SetSize(Axis.Horizontal, full.X - 2 * margin.X);
        MarkAsApplied();
    }

    public override void OnRotate(KivoScreenOrientation orientation) => Apply();
}
