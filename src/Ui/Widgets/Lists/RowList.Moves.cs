using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>This part scrolls to rows and moves rows to other positions.</summary>
public partial class RowList
{
    private const float SnapSeconds = 0.2f;

    // Units per second; a faster list would visibly slow down when the animation to the nearest row starts.
    private const float MaxSnapSpeed = 250;

    private Tween? _move;
    private float _lastSnapPosition;

    /// <summary>Returns the start of a row, measured from the start of the list.</summary>
    public float PositionOf(int index) => _positions.Start(Math.Clamp(index, 0, Math.Max(Count - 1, 0)));

    /// <summary>
    /// Returns the scroll position that shows the row at the start (0), in the middle (0.5) or at the end (1) of the
    /// view, as far as the ends of the list allow this.
    /// </summary>
    public float ScrollPositionOf(int index, float at = 0)
    {
        if (Count == 0)
            return 0;
        index = Math.Clamp(index, 0, Count - 1);
        // The first and the last row include the margin of the list.
        var start = index == 0 ? 0 : _positions.Start(index);
        var end = index == Count - 1 ? _positions.Total : _positions.Start(index) + _positions.Length(index);
        return Math.Clamp(start - (ViewLength - (end - start)) * at, 0, Math.Max(_positions.Total - ViewLength, 0));
    }

    /// <summary>Scrolls to a row without an animation.</summary>
    public void ScrollTo(int index, float at = 0) => Area.ScrollOffset = ToScrollVector(ScrollPositionOf(index, at));

    /// <summary>
    /// Scrolls to a row with an animation, which ends when the player touches the list. Returns null if the list is
    /// already there.
    /// </summary>
    public Tween? AnimateTo(int index, float seconds, float at = 0)
    {
        var goal = ScrollPositionOf(index, at);
        return MathF.Abs(goal - ScrollOffset) < 0.5f ? null : Area.GlideTo(ToScrollVector(goal), seconds);
    }

    /// <summary>
    /// Animates a row to another position, while the rows in between make room. Afterwards the caller has to change the
    /// order of its data and call <see cref="Refresh"/>. Returns null if one of the positions does not exist.
    /// </summary>
    public Tween? MoveRow(int from, int to, float seconds)
    {
        _move?.Stop();
        if (from < 0 || to < 0 || from >= Count || to >= Count)
            return null;
        Go(0);
        return _move = Tween.Value(0, 1, seconds, Go).EndWith(this);

        void Go(float way)
        {
            _positions.Move(from, to, way);
            Update();
            RowAt(from)?.Node.Index = int.MaxValue; // also above rows that become visible during the animation
        }
    }

    private Vector2 ToScrollVector(float place) =>
        Axis == Axis.Vertical ? new(Area.ScrollOffset.X, place) : new(place, Area.ScrollOffset.Y);

    /// <summary>Continues a slow scroll movement to the start of the nearest row.</summary>
    private void Snap()
    {
        var (place, before) = (ScrollOffset, _lastSnapPosition);
        _lastSnapPosition = place;
        if (Count == 0 || World.Input.Pointer.Pressed || place <= 0 || place >= Area.Range.Get(Axis))
            return;
        var speed = (place - before) / World.Clock.RealDelta;
        if (MathF.Abs(speed) > MaxSnapSpeed)
            return;
        var row = _positions.IndexAt(place + speed * SnapSeconds);
        if (row < Count - 1 && PositionOf(row + 1) - place < place - PositionOf(row))
            row++;
        if (MathF.Abs(ScrollPositionOf(row) - place) >= 0.5f)
            _snap ??= AnimateTo(row, SnapSeconds)?.Finally(() => _snap = null);
    }

    private Tween? _snap;
}
