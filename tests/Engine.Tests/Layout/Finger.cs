using System.Numerics;

namespace KivoChess.Engine.Tests.Layout;

/// <summary>Touches the screen at positions in units from its middle. Each movement takes some frames.</summary>
internal sealed class Finger(World world)
{
    private Vector2 _at;
    private bool _dragging;

    public void Down(Vector2 at)
    {
        _at = at;
        _dragging = false;
        world.Input.Press(Pixels, PointerButton.Left);
        world.Frame();
    }

    /// <summary>
    /// Moves the finger so that the content moves by this distance. A new drag begins with a few units more, because
    /// the content does not follow at once.
    /// </summary>
    public void MoveBy(Vector2 distance, int frames)
    {
        if (!_dragging)
            MoveOn(distance / Math.Max(Math.Abs(distance.X), Math.Abs(distance.Y)) * 9);
        _dragging = true;
        for (var i = 0; i < frames; i++)
            MoveOn(distance / frames);
    }

    public void Up()
    {
        world.Input.Release(Pixels, PointerButton.Left);
        world.Frame();
    }

    public void Flick(Vector2 distance, int frames)
    {
        Down(Vector2.Zero);
        MoveBy(distance, frames);
        Up();
    }

    public void Wheel(Vector2 steps) => world.Input.Wheel(Pixels, steps);

    private Vector2 Pixels => world.Screen.Pixels / 2 + _at * world.Screen.Scale;

    private void MoveOn(Vector2 distance)
    {
        _at += distance;
        world.Input.Move(Pixels);
        world.Frame();
    }
}
