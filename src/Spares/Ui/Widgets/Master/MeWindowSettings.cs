using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// To be implemented by the app: provides the elements of a <see cref="MeWindowController"/> and handles its events.
/// </summary>
public interface IMeWindowAppStateSender
{
    /// <summary>Raised when the list of elements may have changed.</summary>
    event Action? RequestUpdate;

    MeWindowElementsSettings GetElementsSettings(MeWindowController controller);
    void OnTabBarClick(TabBarButtonType type);
    void OnClickSound();

    /// <summary>Called when the player wants to leave the window.</summary>
    void OnBack();
}

public sealed record MeWindowSettings(
    IMeWindowAppStateSender AppStateSender,
    TabBarController TabBarTemplate,
    ToastController? ToastTemplate,
    List<TabBarButtonType> TabBarButtons,
    bool ShouldReopenContent,
    MeWindowLayoutSettings LayoutSettings,
    string? ScreenId = null
);

/// <summary>Defines how list and details share the screen, and how the window appears.</summary>
public sealed record MeWindowLayoutSettings
{
    public float TabletPortraitScreenPartControls { get; init; } = 0.413f;
    public float TabletLandscapeScreenPartControls { get; init; } = 0.313f;
    public float PhonesDefaultPaddingContent { get; init; } = 16;
    public float TabletPortraitDefaultPaddingContent { get; init; } = 16;
    public float TabletLandscapeDefaultPaddingContent { get; init; } = 56;
    public bool OverrideSorting { get; init; }
    public int SortingOrder { get; init; }
    public bool IsFadeAnimation { get; init; } = true;
    public float FadeAnimationDuration { get; init; } = 0.2f;
    public Ease FadeAnimationEase { get; init; } = Eases.InOutQuad;
}

/// <param name="DefaultElement">Element whose details are open at first on tablets.</param>
public sealed record MeWindowElementsSettings(
    MeWindowElementSettingsBase? DefaultElement,
    List<MeWindowElementSettingsBase> ElementsList
);

/// <summary>Padding at the left and right of an element's details.</summary>
public sealed record MeWindowElementContentPaddingSettings(
    bool OverridePadding,
    float PhoneValue,
    float TabletPortraitValue,
    float TabletLandscapeValue
);

/// <summary>One element in the list of the window. Use the same object each time that the window is opened.</summary>
public class MeWindowElementSettingsBase
{
    public required MeWindowControl ControlTemplate { get; init; }
    public Picture? Sprite { get; init; }
    public Color SpriteBackColor { get; init; }
    public string LocalizationKeyTitle { get; init; } = "";
    public string LocalizationKeySubtitile { get; init; } = "";

    /// <summary>Elements with the same number share a card. 0 means no group.</summary>
    public int GroupId { get; init; }

    public Action<MeWindowElementModel>? PressActionDefault { get; init; }
    public Action<MeWindowElementModel>? PressActionContentBack { get; init; }

    /// <summary>
    /// Returns whether the element is available. Called after each layout change. Without it, the element is always
    /// available.
    /// </summary>
    public Func<MeWindowElementModel, bool>? GetControlAvailabilityFunc { get; init; }

    /// <summary>Returns the template of the details, or null if the element has none.</summary>
    public Func<MeWindowElementModel, AbstractWindowContent?>? GetContentTemplateFunc { get; init; }
    public string LocalizationKeyContentTitle { get; init; } = "";
    public bool ShowContentHeaderSeparator { get; init; } = true;
    public MeWindowElementContentPaddingSettings? CustomContentPadding { get; init; }

    /// <summary>Object that is passed to the element's details when they are created.</summary>
    public object? ContentSettings { get; init; }
}

/// <summary>The state of an element while the window exists.</summary>
public sealed class MeWindowElementModel(MeWindowElementSettingsBase settings)
{
    public MeWindowElementSettingsBase Settings { get; } = settings;
    public MeWindowControl SpawnedControl { get; internal set; } = null!;
    public AbstractWindowContent? SpawnedContent { get; internal set; }
    internal Action<MeWindowElementModel> PressActionInner { get; init; } = static _ => { };

    public bool IsAvailable => Settings.GetControlAvailabilityFunc?.Invoke(this) ?? true;
}
