using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Engine.Tests.Layout;

internal sealed class Finger(World world, ScrollArea area)
{
    private Pointer _pointer = new();
    private bool _dragging;

    public bool SomeoneAbove { get; init; }

    public void Down(Vector2 at) => (_pointer, _dragging) = (new() { Position = at, PressedAt = at, Above = () => SomeoneAbove }, false);

    public void MoveBy(Vector2 distance, int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            if (!_dragging)
            {
                _pointer.PressedAt = _pointer.Position - distance;      // by the time a drag begins, its direction can be seen
                area.OnDragBegin(_pointer);
                _dragging = true;
            }
            _pointer.Position += distance / frames;
            area.OnDrag(_pointer);
            world.Frame();
        }
    }

    public void Up() => area.OnDragEnd(_pointer);

    public void Flick(Vector2 distance, int frames)
    {
        Down(Vector2.Zero);
        MoveBy(distance, frames);
        Up();
    }

    public void Wheel(Vector2 steps) => area.OnWheel(new() { Wheel = steps });
}
