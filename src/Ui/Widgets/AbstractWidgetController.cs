using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Whether a panel appears on its own or together with the other panels of its screen.</summary>
public enum WidgetAnimationType : byte
{
    Isolated,
    Shared,
}

/// <summary>
/// An optional panel of a feature below the main content of a result screen. The screen creates it from a template,
/// calls <see cref="Init"/>, asks whether it should be visible, then subscribes and shows it.
/// </summary>
public abstract class AbstractWidgetController : Component
{
    public abstract Group Group { get; }
    public abstract Box ContentParent { get; }
    public virtual WidgetAnimationType WidgetAnimationType { get; set; }

    /// <summary>Whether the panel has its own animation when it appears.</summary>
    public virtual bool HasAnimation { get; set; }

    /// <summary>Whether the screen has to scroll to the panel before this animation.</summary>
    public virtual bool IsNeedFocusForAnimation { get; set; }

    /// <summary>
    /// Whether the panel replaces the final position of the board after a moment. Only on phones, where there is no
    /// room for both.
    /// </summary>
    public virtual bool ReplacesBoardOnPhone => false;

    /// <summary>Raised when the panel has appeared by itself, so that the screen can update its layout.</summary>
    public abstract event Action? OnShow;

    /// <summary>Raised when the panel has disappeared by itself, so that the screen can update its layout.</summary>
    public abstract event Action? OnHide;

    public abstract void Subscribe();
    public abstract void Unsubscribe();
    public abstract void Show();
    public abstract void Hide();

    public virtual void Init() { }

    public virtual void Initialize(object? data) => Init();

    /// <summary>
    /// Plays the panel's animation. Called after all panels have appeared, for one panel after the other.
    /// </summary>
    public virtual void LaunchAnimation(Action? onComplete) => onComplete?.Invoke();

    /// <summary>Returns whether the panel is visible when its screen opens.</summary>
    public virtual bool GetWidgetStateOnShow() => true;
}
