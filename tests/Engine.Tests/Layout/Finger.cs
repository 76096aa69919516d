using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Engine.Tests.Layout;

/// <summary>Moves in a world in which one unit is one pixel.</summary>
internal sealed class Finger
{
    private readonly World _world;
    private readonly ScrollArea _area;
    private Pointer _pointer;
    private bool _dragging;

    public Finger(World world, ScrollArea area)
    {
        (_world, _area, _pointer) = (world, area, new(world));
        world.Camera.Size = world.Camera.Pixels.Y / 2;
        world.Clock.StepBy(1 / 60.0);
    }

    public bool SomeoneAbove { get; init; }

    public void Down(Vector2 at) => (_pointer, _dragging) = (new(_world) { Position = at, PressedAt = at, CanHandOn = SomeoneAbove }, false);

    public void MoveBy(Vector2 distance, int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            if (!_dragging)
            {
                _pointer.PressedAt = _pointer.Position - distance;      // by the time a drag begins, its direction can be seen
                _area.OnDragBegin(_pointer);
                _dragging = true;
            }
            _pointer.Position += distance / frames;
            _area.OnDrag(_pointer);
            _world.Frame();
        }
    }

    public void Up() => _area.OnDragEnd(_pointer);

    public void Flick(Vector2 distance, int frames)
    {
        Down(Vector2.Zero);
        MoveBy(distance, frames);
        Up();
    }

    public void Wheel(Vector2 steps) => _area.OnWheel(new(_world) { Wheel = steps });
}
