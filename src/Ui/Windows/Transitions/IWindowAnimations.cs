using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A component that animates the appearance of its window.</summary>
public interface IShowAnimation
{
    /// <param name="showLogic">Makes the window visible. The animation has to call it at the right moment.</param>
    /// <param name="onComplete">Has to be called exactly once, even if the animation is interrupted.</param>
    void PlayShow(Action showLogic, Action? onComplete);
}

/// <summary>A component that animates the disappearance of its window.</summary>
public interface IHideAnimation
{
    /// <summary>Plays the animation. Has to call both callbacks like <see cref="IShowAnimation.PlayShow"/>.</summary>
    void PlayHide(Action hideLogic, Action? onComplete);
}

/// <summary>
/// An animation from one window to another. Both are visible when it begins. The navigation waits for the callback,
/// which must be called exactly once, even if a window is destroyed in the meantime.
/// </summary>
public interface IWindowTransition
{
    void Transition(Box oldWindow, Box newWindow, Action onComplete);
}
