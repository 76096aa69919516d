/*
 * Supplies input tests with cards to touch, helpers that play pointer events, and listeners that
 * record what arrives. A test builds cards, attaches listeners with Listening, aims with At and
 * sends events with Move, Press, Release or Tap. The listeners add their node's name and the event
 * to the shared Calls list, which Told turns into one line of text.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Input;

/// <summary>
/// Base class of tests with a page of 375 x 812.5 units that covers the screen and contains cards to touch.
/// </summary>
public abstract class InputTest : WorldTest
{
    private protected readonly Box Page;

    protected InputTest() => Page = Sheet("page");

    private protected static Box Sheet(string name)
    {
        var sheet = new Box(name);
        sheet.Add<Canvas>();
        return sheet;
    }

    /// <summary>Creates a box that takes touches. Its middle has this distance from the middle of its parent.</summary>
    private protected static Box Card(
        string name,
        Node parent,
        float width = 100,
        float height = 100,
        float x = 0,
        float y = 0
    )
    {
        var card = new Box(name, parent) { ExtraSize = new(width, height), Offset = new(x, y) };
        // The image makes the box a target for touches. Its setting alone lets a card block what
        // is behind it, even without a listener.
        card.Add<Image>().TakesTouches = true;
        return card;
    }

    private protected T Listening<T>(Node node)
        where T : Listener, new()
    {
        var listener = node.Add<T>();
        // Must be set before the first event, because the field starts as null and Note writes to
        // it.
        listener.Calls = Calls;
        return listener;
    }

    /// <summary>Returns the pixel at a distance in units from the middle of a box.</summary>
    private protected Vector2 At(Box box, float x = 0, float y = 0) =>
        World.Camera.ToPixels(new(Vector2.Transform(box.Rect.Center + new Vector2(x, y), box.ToWorld), 0));

    private protected void Move(Vector2 to)
    {
        World.Input.Move(to);
        Frame();
    }

    private protected void Press(Vector2 at)
    {
        // The event is handled by the frame that follows. Tests that need several events in one
        // frame call the world's input directly.
        World.Input.Press(at, PointerButton.Left);
        Frame();
    }

    private protected void Release(Vector2 at)
    {
        World.Input.Release(at, PointerButton.Left);
        Frame();
    }

    private protected void Tap(Vector2 at)
    {
        Press(at);
        Release(at);
    }

    private protected string Told()
    {
        var told = string.Join(", ", Calls);
        // Emptying the list lets the next check cover only what happened since this one.
        Calls.Clear();
        return told;
    }

    internal abstract class Listener : Component
    {
        public List<string> Calls = null!;

        protected void Note(string what) => Calls.Add($"{Node.Name} {what}");
    }

    internal sealed class Presses : Listener, IPress
    {
        public void OnPress(Pointer pointer) => Note("pressed");

        public void OnRelease(Pointer pointer) => Note("released");
    }

    internal sealed class Clicks : Listener, IClick
    {
        public void OnClick(Pointer pointer) => Note("clicked");
    }

    internal sealed class Hovers : Listener, IHover
    {
        public void OnEnter(Pointer pointer) => Note("entered");

        public void OnLeave(Pointer pointer) => Note("left");
    }

    internal sealed class Wheels : Listener, IWheel
    {
        public void OnWheel(Pointer pointer) => Note($"wheel {pointer.Wheel.Y}");
    }

    internal sealed class Drags : Listener, IDrag
    {
        public bool PassesOn;

        /// <summary>
        /// PassOn is asked only if the test wants it. If it returns false, the listener keeps the
        /// drag and records an ordinary beginning.
        /// </summary>
        public void OnDragBegin(Pointer pointer) => Note(PassesOn && pointer.PassOn() ? "passes on" : "drag begins");

        public void OnDrag(Pointer pointer) => Note("drag");

        public void OnDragEnd(Pointer pointer) => Note("drag ends");
    }
}
