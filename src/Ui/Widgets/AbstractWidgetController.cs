using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Whether a widget comes in by itself or together with the others of its screen.</summary>
public enum WidgetAnimationType : byte { Isolated, Shared }

/// <summary>
/// An optional block below the main content of a result screen. The screen knows it only through this class: it copies the
/// template, calls <see cref="Init"/>, asks whether it wants to be seen, subscribes and shows it, fades its group and moves its content in.
/// </summary>
public abstract class AbstractWidgetController : Component
{
    public abstract Group Group { get; }
    public abstract Box ContentParent { get; }
    public virtual WidgetAnimationType WidgetAnimationType { get; set; }

    /// <summary>Whether it has an entrance of its own.</summary>
    public virtual bool HasAnimation { get; set; }

    /// <summary>Whether the screen must scroll to the widget before that entrance.</summary>
    public virtual bool IsNeedFocusForAnimation { get; set; }

    /// <summary>On a phone, where there is no room for both, the block takes the place of the final position after a moment.</summary>
    public virtual bool ReplacesBoardOnPhone => false;

    /// <summary>The widget came or went by itself, so the screen has to make room.</summary>
    public abstract event Action? OnShow, OnHide;

    public abstract void Subscribe();
    public abstract void Unsubscribe();
    public abstract void Show();
    public abstract void Hide();
    public virtual void Init() { }
    public virtual void Initialize(object? data) => Init();

    /// <summary>Called once all blocks have come in; they take turns.</summary>
    public virtual void LaunchAnimation(Action? onComplete) => onComplete?.Invoke();

    /// <summary>Whether it is there when its screen opens.</summary>
    public virtual bool GetWidgetStateOnShow() => true;
}
