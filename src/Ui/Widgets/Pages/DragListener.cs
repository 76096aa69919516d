using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// A row of pages that the player can drag. Reports the start and end of each drag, and the owner decides where the row
/// stops. Arrow keys and sideways scrolling do not move the row, but request another page. The ordinary wheel does
/// nothing, because a player who turns it wants to scroll and not to leave the page.
/// </summary>
[PackSafe]
public class DragListener : ScrollArea
{
    /// <summary>
    /// Maximum time between two scroll events that belong together, because a touchpad reports one movement in small
    /// parts.
    /// </summary>
    private const double MaxPauseSeconds = 0.3;

    private float _wheelSteps;
    private double _wheelTime;

    public event Action? DragStarted;
    public event Action? DragEnded;

    /// <summary>
    /// Raised when a key or sideways scrolling requests the next page (1) or the previous page (-1). A <see
    /// cref="PageStrip"/> turns the page afterwards.
    /// </summary>
    public event Action<int>? PageRequested;

    public override void OnDragBegin(Pointer pointer)
    {
        base.OnDragBegin(pointer);
        if (!pointer.IsPassedOn)
            DragStarted?.Invoke();
    }

    public override void OnDragEnd(Pointer pointer)
    {
        base.OnDragEnd(pointer);
        Stop();
        DragEnded?.Invoke();
    }

    /// <summary>
    /// Requests one page for each sideways notch of a wheel, or for the same distance on a touchpad. Passes the
    /// ordinary wheel on to an area around the pages.
    /// </summary>
    public override void OnWheel(Pointer pointer)
    {
        if (MathF.Abs(pointer.Wheel.X) <= MathF.Abs(pointer.Wheel.Y))
        {
            pointer.PassOn();
            return;
        }
        var steps = pointer.Wheel.X * NextPageDirection;
        var now = World.Clock.RealNow;
        if (now - _wheelTime > MaxPauseSeconds || _wheelSteps * steps < 0)
            _wheelSteps = 0;
        _wheelSteps = _wheelSteps + steps;
        _wheelTime = now;
        if (MathF.Abs(_wheelSteps) < 1)
            return;
        RequestPage(MathF.Sign(_wheelSteps));
        _wheelSteps = 0;
    }

    public override bool OnScrollKey(Key key) =>
        key switch
        {
            Key.Right => RequestPage(NextPageDirection),
            Key.Left => RequestPage(-NextPageDirection),
            Key.PageDown => RequestPage(1),
            Key.PageUp => RequestPage(-1),
            _ => false,
        };

    /// <summary>Requests another page. Returns whether there is a listener that can turn pages.</summary>
    protected virtual bool RequestPage(int by)
    {
        if (PageRequested is null || !Horizontal)
            return false;
        PageRequested(by);
        return true;
    }

    /// <summary>1 if the next page is on the right, or -1 in a mirrored window.</summary>
    private int NextPageDirection => Box.ToWorld.M11 < 0 ? -1 : 1;
}
