/*
 * Moves one of two windows by its offset and reports the end through onComplete. The forward
 * transition starts the new window outside and brings it to zero, while the back transition moves
 * the old window away. The directions name the movement itself, so FromLeftToRight goes to the
 * right in both.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

public enum ESwipeAnimationType
{
    FromLeftToRight = 0,
    FromRightToLeft = 1,
    Down = 2,
    DownUp = 3,
}

/// <summary>Slides the new window in over the old one.</summary>
public sealed class WindowSwipeTransitionForward(ESwipeAnimationType animationType, float duration) : IWindowTransition
{
    public void Transition(Box oldWindow, Box newWindow, Action onComplete)
    {
        // With an old window 400 wide, FromLeftToRight starts at -400. An unknown type starts at
        // zero and shows no movement.
        newWindow.Offset = animationType switch
        {
            ESwipeAnimationType.FromLeftToRight => new(-oldWindow.Size.X, 0),
            ESwipeAnimationType.FromRightToLeft => new(oldWindow.Size.X, 0),
            ESwipeAnimationType.Down => new(0, -oldWindow.Size.Y),
            ESwipeAnimationType.DownUp => new(0, oldWindow.Size.Y),
            _ => Vector2.Zero,
        };
        newWindow.OffsetTo(Vector2.Zero, duration).Ease(Eases.OutQuart).Finally(onComplete);
    }
}

/// <summary>Slides the old window out, so that the new one appears below it.</summary>
public sealed class WindowSwipeTransitionBack(ESwipeAnimationType animationType, float duration) : IWindowTransition
{
    public void Transition(Box oldWindow, Box newWindow, Action onComplete)
    {
        // Puts the old window in front of the new one, which would otherwise hide the slide.
        oldWindow.Index = int.MaxValue;
        var way = animationType switch
        {
            ESwipeAnimationType.FromLeftToRight => new(oldWindow.Size.X, 0),
            ESwipeAnimationType.FromRightToLeft => new(-oldWindow.Size.X, 0),
            ESwipeAnimationType.Down => new(0, oldWindow.Size.Y),
            ESwipeAnimationType.DownUp => new(0, -oldWindow.Size.Y),
            _ => Vector2.Zero,
        };
        oldWindow
            .OffsetTo(way, duration)
            .Ease(Eases.OutQuart)
            .Finally(() =>
            {
                // The offset is reset after onComplete; in the reverse order the old window would
                // already be back in front of the new one when onComplete runs.
                onComplete();
                oldWindow.Offset = Vector2.Zero;
            });
    }
}
