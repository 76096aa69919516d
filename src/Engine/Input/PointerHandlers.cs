namespace KivoChess.Engine;

// What a component implements to take part. An event goes to the nearest node, upwards from what was hit, that has
// a component which wants it, and there to all that do. Whoever was told of a beginning is told of the end.

/// <summary>The pointer went down on it, and up again or away with a drag that others took.</summary>
public interface IPress { void OnPress(Pointer pointer); void OnRelease(Pointer pointer); }

/// <summary>Pressed and released on the same thing, without a drag in between.</summary>
public interface IClick { void OnClick(Pointer pointer); }

/// <summary>A pressed pointer that moved. In <see cref="OnDragBegin"/> it can be left to others: see <see cref="Pointer.PassOn"/>.</summary>
public interface IDrag { void OnDragBegin(Pointer pointer); void OnDrag(Pointer pointer); void OnDragEnd(Pointer pointer); }

/// <summary>
/// The pointer went down on something inside. Everyone from there upwards is asked, and who answers true takes the touch for
/// itself: a finger that stops a moving list does not press what happens to lie below it.
/// </summary>
public interface ICatch { bool OnCatch(Pointer pointer); }

public interface IWheel { void OnWheel(Pointer pointer); }

/// <summary>The pointer came to be over it, or is no longer; also when not the pointer but the thing moved.</summary>
public interface IHover { void OnEnter(Pointer pointer); void OnLeave(Pointer pointer); }

/// <summary>Something that can be clicked. The mouse cursor is a hand over it as long as a click does something.</summary>
public interface IClickTarget : IHover { bool CanClick { get; } }

/// <summary>
/// Something that can be moved with the arrows and the keys for paging. Of all that the pointer could reach, the innermost that uses the key gets it.
/// </summary>
public interface IKeyScroll
{
    /// <summary>Returns whether the key has moved something.</summary>
    bool OnScrollKey(Key key);
}
