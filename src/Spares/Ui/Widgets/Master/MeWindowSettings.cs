using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>The app's side of the player's own section: what it lists, and what happens there.</summary>
public interface IMeWindowAppStateSender
{
    /// <summary>Something changed that decides which elements are shown.</summary>
    event Action? RequestUpdate;

    MeWindowElementsSettings GetElementsSettings(MeWindowController controller);
    void OnTabBarClick(TabBarButtonType type);
    void OnClickSound();

    /// <summary>The player wants to leave.</summary>
    void OnBack();
}

public sealed record MeWindowSettings(IMeWindowAppStateSender AppStateSender, TabBarController TabBarTemplate, ToastController? ToastTemplate,
    List<TabBarButtonType> TabBarButtons, bool ShouldReopenContent, MeWindowLayoutSettings LayoutSettings, string? ScreenId = null);

/// <summary>How the two panes share the screen, and how the window appears.</summary>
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

/// <param name="DefaultElement">The one whose details a tablet shows at first.</param>
public sealed record MeWindowElementsSettings(MeWindowElementSettingsBase? DefaultElement, List<MeWindowElementSettingsBase> ElementsList);

/// <summary>The room at both sides of a detail page.</summary>
public sealed record MeWindowElementContentPaddingSettings(bool OverridePadding, float PhoneValue, float TabletPortraitValue, float TabletLandscapeValue);

/// <summary>One element of the list. The same object stands for the same element when the window opens again.</summary>
public class MeWindowElementSettingsBase
{
    public required MeWindowControl ControlTemplate { get; init; }
    public Picture? Sprite { get; init; }
    public Color SpriteBackColor { get; init; }
    public string LocalizationKeyTitle { get; init; } = "";
    public string LocalizationKeySubtitile { get; init; } = "";

    /// <summary>Elements of one group share a card. 0 is no group.</summary>
    public int GroupId { get; init; }

    public Action<MeWindowElementModel>? PressActionDefault { get; init; }
    public Action<MeWindowElementModel>? PressActionContentBack { get; init; }

    /// <summary>Asked whenever the layout changes. None: always there.</summary>
    public Func<MeWindowElementModel, bool>? GetControlAvailabilityFunc { get; init; }

    /// <summary>The template of the detail page. None, or null from it: there are no details.</summary>
    public Func<MeWindowElementModel, AbstractWindowContent?>? GetContentTemplateFunc { get; init; }
    public string LocalizationKeyContentTitle { get; init; } = "";
    public bool ShowContentHeaderSeparator { get; init; } = true;
    public MeWindowElementContentPaddingSettings? CustomContentPadding { get; init; }

    /// <summary>Handed to the detail page when it is made.</summary>
    public object? ContentSettings { get; init; }
}

/// <summary>An element while the window exists.</summary>
public sealed class MeWindowElementModel(MeWindowElementSettingsBase settings)
{
    public MeWindowElementSettingsBase Settings { get; } = settings;
    public MeWindowControl SpawnedControl { get; internal set; } = null!;
    public AbstractWindowContent? SpawnedContent { get; internal set; }
    internal Action<MeWindowElementModel> PressActionInner { get; init; } = static _ => { };

    public bool IsAvailable => Settings.GetControlAvailabilityFunc?.Invoke(this) ?? true;
}
