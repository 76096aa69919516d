using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Fits its box, which covers the screen at first, between the bars of the system. In a window that is wider than the device, the box stays in its middle.</summary>
[PackSafe]
public sealed class SafeAreaContent : SafeAreaBase
{
    [Authored] private bool _manualApply;
    [Authored] private bool _ignoreTop, _ignoreBottom;      // the content runs on below the bar

    /// <summary>How much larger than its parent the box was at first. The parent has another size whenever the window has.</summary>
    private Vector2? _extraSize;

    /// <summary>Height of what is covered at the bottom and at the top, in the box's units.</summary>
    public float BottomSafeAreaSize { get; set; }
    public float TopSafeAreaSize { get; set; }

    protected override void OnStarted()
    {
        if (!_manualApply) Apply();
    }

    public override void Apply()
    {
        if (Box.Parent is not Box parent) return;
        _extraSize ??= Box.Size - parent.Size;
        var full = parent.Size + _extraSize.Value;
        var safe = ScreenUtils.ScaledSafeArea(new Rect(0, 0, full.X, full.Y));
        // The system counts as its bar what a taller window has above the device.
        var margin = (World.Screen.Pixels - World.Screen.DevicePixels) / 2 * full / World.Screen.Pixels;
        BottomSafeAreaSize = safe.Bottom;
        TopSafeAreaSize = full.Y - safe.Top - margin.Y;
        var inset = _ignoreBottom ? 0 : BottomSafeAreaSize;
        Box.Place(Edge.Bottom, inset, full.Y - inset - (_ignoreTop ? 0 : TopSafeAreaSize));
        Box.SetSize(Axis.Horizontal, full.X - 2 * margin.X);
        MarkAsApplied();
    }

    public override void OnRotate(KivoScreenOrientation orientation) => Apply();
}
