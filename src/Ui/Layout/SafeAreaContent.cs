using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Fits its box, which covers the screen at first, between the bars of the system.</summary>
[PackSafe]
public sealed class SafeAreaContent : SafeAreaBase
{
    private const int SquareLimit = 2;

    [Authored] private bool _manualApply;
    [Authored] private bool _ignoreTop, _ignoreBottom;      // the content runs on below the bar

    private Vector2? _initialSize;
    private int _ratioCheckCount;
    private KivoScreenOrientation _currentOrientation;

    /// <summary>What the system covers, in the box's units.</summary>
    public float BottomSafeAreaSize { get; set; }
    public float TopSafeAreaSize { get; set; }

    protected override void OnStarted()
    {
        if (!_manualApply) Apply();
    }

    public override void Apply()
    {
        if (InitialSize() is not { } size) return;
        var (shorter, longer) = (MathF.Min(size.X, size.Y), MathF.Max(size.X, size.Y));
        var full = World.Screen.Pixels.Y > World.Screen.Pixels.X ? new Vector2(shorter, longer) : new(longer, shorter);
        _initialSize = full;

        var safe = ScreenUtils.ScaledSafeArea(new Rect(0, 0, full.X, full.Y));
        BottomSafeAreaSize = safe.Bottom;
        TopSafeAreaSize = full.Y - safe.Height - safe.Bottom;
        var inset = _ignoreBottom ? 0 : BottomSafeAreaSize;
        Box.Place(Edge.Bottom, inset, full.Y - inset - (_ignoreTop ? 0 : TopSafeAreaSize));
        Done();
    }

    /// <summary>The box covers its parent again for the rest of the frame, so that the new shape of everything inside is known.</summary>
    public override void OnRotate(KivoScreenOrientation orientation)
    {
        if (orientation == _currentOrientation) return;
        _currentOrientation = orientation;
        if (_initialSize is { } size) _initialSize = new(size.Y, size.X);
        Box.Fill();
        this.DelayFrames(Apply, 1);
    }

    /// <summary>A square box has not been laid out yet, most likely; after two tries it is taken as it is.</summary>
    private Vector2? InitialSize()
    {
        if (_initialSize is { } known) return known;
        var size = Box.Size;
        if ((int)size.X == (int)size.Y && _ratioCheckCount < SquareLimit)
        {
            _ratioCheckCount++;
            return null;
        }
        return size;
    }
}
