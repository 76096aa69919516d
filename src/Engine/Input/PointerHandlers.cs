namespace KivoChess.Engine;

// Components implement these interfaces to get pointer events. An event goes to the nearest node with an active
// handler, starting at the touched node and going up. All handlers on that node are called. A handler that is called
// for the start is also called for the end.

/// <summary>
/// Called when the pointer is pressed on the component, and when it is released or another component handles the drag.
/// </summary>
public interface IPress
{
    void OnPress(Pointer pointer);
    void OnRelease(Pointer pointer);
}

/// <summary>Called when the pointer is pressed and released on the same node without a drag in between.</summary>
public interface IClick
{
    void OnClick(Pointer pointer);
}

/// <summary>
/// Called while a pressed pointer moves. <see cref="OnDragBegin"/> can leave the drag to another handler: see <see
/// cref="Pointer.PassOn"/>.
/// </summary>
public interface IDrag
{
    void OnDragBegin(Pointer pointer);
    void OnDrag(Pointer pointer);
    void OnDragEnd(Pointer pointer);
}

/// <summary>
/// Called when the pointer is pressed on the node or anything below it. All nodes upwards are asked. If one returns
/// true, no other handler gets the press: a finger that stops a moving list does not press the button below it.
/// </summary>
public interface IPressInterceptor
{
    bool TryInterceptPress(Pointer pointer);
}

public interface IWheel
{
    void OnWheel(Pointer pointer);
}

/// <summary>
/// Called when the pointer starts or stops being over the component. This can also happen because the component has
/// moved.
/// </summary>
public interface IHover
{
    void OnEnter(Pointer pointer);
    void OnLeave(Pointer pointer);
}

/// <summary>A component that can be clicked. The mouse pointer is a hand over it while a click has an effect.</summary>
public interface IClickTarget : IHover
{
    bool CanClick { get; }
}

/// <summary>
/// A component that can be scrolled with the arrow keys and the keys for paging. If several of them are nested, the
/// innermost that has something to scroll gets the key.
/// </summary>
public interface IKeyScroll
{
    /// <summary>Scrolls for a key. Returns whether anything has moved.</summary>
    bool OnScrollKey(Key key);
}
