using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// This part simulates the player's finger and mouse. The game handles simulated touches just like real ones.
/// </summary>
public sealed partial class TestRun
{
    /// <summary>How long a touch waits for windows to appear and locks to be released, as a player would.</summary>
    private const double MaxSecondsUntilReachable = 3;

    private Vector2 _finger;

    /// <summary>
    /// Taps the middle of the target. Fails and names the obstacle if the touch would reach something else.
    /// </summary>
    public void Tap(Target target)
    {
        Press(target);
        Release();
    }

    /// <summary>
    /// Taps twice, faster than anything can move. The second tap has the same position, whatever is there by then.
    /// </summary>
    public void TapTwice(Target target)
    {
        Tap(target);
        World.Input.Press(_finger, PointerButton.Left);
        Frames(1);
        Release();
    }

    public void Hold(Target target, double seconds)
    {
        Press(target);
        Seconds(seconds);
        Release();
    }

    /// <summary>Drags the target to the middle of another one, such as a piece to a square.</summary>
    public void Drag(Target target, Target to, double seconds = 0.2)
    {
        Press(target);
        MoveTo(to, seconds);
        Release();
    }

    /// <summary>Drags the target by a distance in units, to the right and up.</summary>
    public void Drag(Target target, Vector2 by, double seconds = 0.2)
    {
        Press(target);
        MoveTo(_finger + by * World.Screen.Scale, seconds);
        Release();
    }

    /// <summary>Presses the target until <see cref="Release"/>.</summary>
    public void Press(Target target)
    {
        _finger = WaitUntilReachable(target);
        World.Input.Press(_finger, PointerButton.Left);
        Frames(1);
    }

    /// <summary>Moves the pressed finger or mouse to the middle of the target.</summary>
    public void MoveTo(Target target, double seconds = 0.2) => MoveTo(GetMiddlePixel(target), seconds);

    public void Release()
    {
        World.Input.Release(_finger, PointerButton.Left);
        World.Input.Leave(); // a finger that has been lifted does not hover
        Frames(1);
    }

    /// <summary>Moves the mouse over the middle of the target, whether or not a click would reach it.</summary>
    public void Hover(Target target)
    {
        World.Input.Move(GetMiddlePixel(target));
        Frames(2);
    }

    /// <summary>Presses the right mouse button over the target.</summary>
    public void RightClick(Target target)
    {
        World.Input.Press(WaitUntilReachable(target), PointerButton.Right);
        Frames(1);
    }

    /// <summary>Turns the mouse wheel over the target. Negative steps scroll down.</summary>
    /// <param name="sideways">Steps to the right, which some mice and every touchpad can make.</param>
    public void Wheel(Target target, float steps, float sideways = 0)
    {
        World.Input.Wheel(WaitUntilReachable(target), new(sideways, steps));
        Frames(1);
    }

    /// <summary>
    /// Presses the phone's back key. Waits first if the game would still treat it as a repetition of the last press.
    /// </summary>
    public void Back()
    {
        while (World.Input.IsRepeatedBack)
            Frames(1);
        World.Input.Back();
        Frames(1);
    }

    /// <summary>Presses the back key twice, so quickly that the game treats both as one.</summary>
    public void BackTwice()
    {
        Back();
        World.Input.Back();
        Frames(1);
    }

    public void Press(Key key, Modifiers held = Modifiers.None)
    {
        World.Input.Press(key, held);
        Frames(1);
    }

    /// <summary>Types a text on the keyboard, one key in each frame.</summary>
    public void Type(string text)
    {
        foreach (var character in text.EnumerateRunes())
        {
            World.Input.Type(character.ToString());
            Frames(1);
        }
    }

    private void MoveTo(Vector2 at, double seconds)
    {
        var (from, frames) = (_finger, Math.Max(1, (int)(seconds / FrameSeconds)));
        for (var i = 1; i <= frames; i++)
        {
            _finger = Vector2.Lerp(from, at, i / (float)frames);
            World.Input.Move(_finger);
            Frames(1);
        }
    }

    /// <summary>Returns whether a touch in the middle of the target would reach it now.</summary>
    public bool CanTap(Target target) => FindObstacle(target) is null;

    /// <summary>Waits until a touch reaches the target, and returns the pixel in its middle.</summary>
    private Vector2 WaitUntilReachable(Target target)
    {
        for (var frames = 0; ; frames++)
        {
            if (FindObstacle(target) is not { } obstacle)
                return GetMiddlePixel(target);
            if (frames * FrameSeconds >= MaxSecondsUntilReachable)
                throw CreateFailure(obstacle);
            Frames(1);
        }
    }

    private string? FindObstacle(Target target)
    {
        if (target.Place is not null)
            return null;
        if (target.FindNode(this) is not { } node)
            return $"There is no '{target}'";
        if (!node.ActiveInTree)
            return $"'{node}' is not active";
        var middle = GetMiddlePixel(target);
        if (!new Rect(0, 0, World.Screen.Pixels.X, World.Screen.Pixels.Y).Contains(middle))
            return $"'{node}' lies outside the screen";
        var hit = World.Input.Hit(middle);
        if (World.Input.IsUnintendedRepeat(hit, middle))
            return $"A touch on '{node}' comes too soon after the last one";
        for (var above = hit; above is not null; above = above.Parent)
            if (above == node)
                return null;
        return $"A touch on '{node}' reaches {(hit is null ? "nothing" : $"'{hit}'")}";
    }

    private Vector2 GetMiddlePixel(Target target)
    {
        if (target.Place is { } place)
            return World.Camera.ToPixels(place);
        var node = target.FindNode(this) ?? throw CreateFailure($"There is no '{target}'");
        var middle = node is Box box ? box.Rect.Center : default;
        return World.Camera.ToPixels(new(Vector2.Transform(middle, node.ToWorld), 0));
    }

    /// <summary>
    /// What to touch: a path as in <see cref="Find"/>, a node, a component, or a position in the world.
    /// </summary>
    public readonly struct Target
    {
        private readonly object _placeNodeOrPath;

        private Target(object what) => _placeNodeOrPath = what;

        public static implicit operator Target(string path) => new(path);

        public static implicit operator Target(Node node) => new(node);

        public static implicit operator Target(Component component) => new(component.Node);

        public static implicit operator Target(Vector3 place) => new(place);

        internal Vector3? Place => _placeNodeOrPath as Vector3?;

        internal Node? FindNode(TestRun run) =>
            _placeNodeOrPath as Node ?? run.FindNodes((string)_placeNodeOrPath).FirstOrDefault();

        public override string ToString() => $"{_placeNodeOrPath}";
    }
}
