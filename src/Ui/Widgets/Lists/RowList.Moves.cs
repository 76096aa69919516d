using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Going to a row, and rows that change places.</summary>
public partial class RowList
{
    private const float SnapSeconds = 0.2f;
    private const float MaxSnapSpeed = 250;       // units per second: from here on it looks like one movement

    private Tween? _move;
    private float _lastSnapPosition;

    /// <summary>Where the row begins, from the beginning of the list.</summary>
    public float PositionOf(int index) => _positions.Start(Math.Clamp(index, 0, Math.Max(Count - 1, 0)));

    /// <summary>
    /// How far the list is scrolled when the row stands at the view's beginning (0), in its middle (0.5) or at its end (1),
    /// as near as the ends of the list allow.
    /// </summary>
    public float ScrollPositionOf(int index, float at = 0)
    {
        if (Count == 0) return 0;
        index = Math.Clamp(index, 0, Count - 1);
        // The first and the last row bring the room beyond them along.
        var start = index == 0 ? 0 : _positions.Start(index);
        var end = index == Count - 1 ? _positions.Total : _positions.Start(index) + _positions.Length(index);
        return Math.Clamp(start - (ViewLength - (end - start)) * at, 0, Math.Max(_positions.Total - ViewLength, 0));
    }

    /// <summary>Goes there at once.</summary>
    public void ScrollTo(int index, float at = 0) => Area.Scrolled = ToScrollVector(ScrollPositionOf(index, at));

    /// <summary>Goes there visibly. Null if the list stands there already; a finger on the list ends it.</summary>
    public Tween? AnimateTo(int index, float seconds, float at = 0)
    {
        var goal = ScrollPositionOf(index, at);
        return MathF.Abs(goal - Scrolled) < 0.5f ? null : Area.GlideTo(ToScrollVector(goal), seconds);
    }

    /// <summary>
    /// A row goes to another place, over those in between, which make room for it. When it has arrived, the owner changes the
    /// order of its data and calls <see cref="Refresh"/>; until then everything stays as it came to rest. Null if there is no such place.
    /// </summary>
    public Tween? MoveRow(int from, int to, float seconds)
    {
        _move?.Stop();
        if (from < 0 || to < 0 || from >= Count || to >= Count) return null;
        Go(0);
        return _move = Tween.Value(0, 1, seconds, Go).EndWith(this);

        void Go(float way)
        {
            _positions.Move(from, to, way);
            Update();
            RowAt(from)?.Node.Index = int.MaxValue;     // over those that come into view on the way, too
        }
    }

    private Vector2 ToScrollVector(float place) => Axis == Axis.Vertical ? new(Area.Scrolled.X, place) : new(place, Area.Scrolled.Y);

    /// <summary>A list that is coming to rest goes on to the row that it would nearly have reached.</summary>
    private void Snap()
    {
        var (place, before) = (Scrolled, _lastSnapPosition);
        _lastSnapPosition = place;
        if (Count == 0 || World.Input.Pointer.Pressed || place <= 0 || place >= Area.Range.Get(Axis)) return;
        var speed = (place - before) / World.Clock.RealDelta;
        if (MathF.Abs(speed) > MaxSnapSpeed) return;
        var row = _positions.IndexAt(place + speed * SnapSeconds);
        if (row < Count - 1 && PositionOf(row + 1) - place < place - PositionOf(row)) row++;
        if (MathF.Abs(ScrollPositionOf(row) - place) >= 0.5f) _snap ??= AnimateTo(row, SnapSeconds)?.OnEnd(() => _snap = null);
    }

    private Tween? _snap;
}
