using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A component on a window that plays its appearance.</summary>
public interface IShowAnimation
{
    /// <param name="showLogic">Makes the window visible, at the moment that the animation chooses.</param>
    /// <param name="onComplete">To be called exactly once, also when the animation is cut short.</param>
    void PlayShow(Action showLogic, Action? onComplete);
}

/// <summary>A component on a window that plays its disappearance.</summary>
public interface IHideAnimation
{
    /// <inheritdoc cref="IShowAnimation.PlayShow"/>
    void PlayHide(Action hideLogic, Action? onComplete);
}

/// <summary>
/// The way from one window to another. Both are visible when it begins. Navigation rests until the completion comes, so it must
/// come exactly once, even if a window is destroyed on the way.
/// </summary>
public interface IWindowTransition
{
    void Transition(Box oldWindow, Box newWindow, Action onComplete);
}
