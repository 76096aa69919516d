using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Resizes up to four boxes, one at each edge of the screen, so that each covers the area that the system uses there,
/// for example for a notch.
/// </summary>
[PackSafe]
public sealed class SafeAreaBorders : SafeAreaBase
{
    [Authored]
    private Box? _fullScreen;

    [Authored]
    private bool _autoApply = true;

    [Authored]
    public Box? Top { get; private set; }

    [Authored]
    public Box? Bottom { get; private set; }

    [Authored]
    public Box? Left { get; private set; }

    [Authored]
    public Box? Right { get; private set; }

    /// <summary>Sets the box that covers the whole screen. The borders are measured relative to it.</summary>
    public void SetFullScreen(Box fullScreen) => _fullScreen = fullScreen;

    protected override void OnStarted()
    {
        if (_autoApply)
            Apply();
    }

    public override void Apply()
    {
        if (_fullScreen is null)
            return;
        var (safe, full) = (ScreenUtils.ScaledSafeArea(_fullScreen), _fullScreen.Size);
        Top?.SetSize(Axis.Vertical, full.Y - safe.Top);
        Bottom?.SetSize(Axis.Vertical, safe.Bottom);
        Left?.SetSize(Axis.Horizontal, safe.Left);
        Right?.SetSize(Axis.Horizontal, full.X - safe.Right);
        MarkAsApplied();
    }
}
