using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A label that follows the language: its font, and whatever else a derived class adds.</summary>
public abstract class LocalizedRichComponent : Component
{
    /// <summary>Also takes size and spacings of the text style, not only its letters.</summary>
    [Authored] public bool NeedUpdateFontStyleSettings = true;

    public event Action? Changed;

    public abstract ProjectFontStyle ProjectFontStyle { get; set; }

    protected LocalizationControllerBase? Localization { get; private set; }
    protected RichFontsControllerBase? Fonts { get; private set; }
    protected Label? Label { get; set; }

    protected virtual LocalizationControllerBase? CreateLocalizationController() => LocalizationControllerBase.Instance;
    protected virtual RichFontsControllerBase? CreateFontsController() => RichFontsControllerBase.Instance;
    protected virtual void OnLanguageChange() { }
    protected virtual void OnTextComponentsUpdate() { }

    protected void Init()
    {
        Localization = CreateLocalizationController();
        Fonts = CreateFontsController();
        UpdateFonts();
        OnLanguageChange();
    }

    protected void Subscribe()
    {
        if (Localization is not null)
        {
            Localization.OnLanguageChange += OnLanguageChange;
            Localization.TextComponentsUpdate += OnTextComponentsUpdate;
        }
        if (Fonts is not null) Fonts.FontsUpdated += UpdateFonts;
    }

    protected void Unsubscribe()
    {
        if (Localization is not null)
        {
            Localization.OnLanguageChange -= OnLanguageChange;
            Localization.TextComponentsUpdate -= OnTextComponentsUpdate;
        }
        if (Fonts is not null) Fonts.FontsUpdated -= UpdateFonts;
    }

    protected override void OnDestroyed() => Unsubscribe();

    /// <summary>A style that the language's fonts lack leaves the label as it is.</summary>
    protected virtual void UpdateFonts()
    {
        if (Label is null || Fonts?.GetFont(ProjectFontStyle) is not { } font) return;
        Label.Font = font.Asset;
        if (NeedUpdateFontStyleSettings) UpdateFontSettings(Label, font);
        InvokeChanged();
    }

    protected void InvokeChanged() => World.Log.Notify(Changed, static listener => listener());

    /// <summary>The label itself, or below an object that is not shown yet, its first one.</summary>
    protected Label? FindLabel() => Node.Get<Label>() ?? (Node.ActiveInTree ? null : Node.GetBelow<Label>());

    private static void UpdateFontSettings(Label label, IRichFont font)
    {
        label.LetterSpacing = font.CharSpace;
        label.LineSpacing = font.LineSpace;
        label.Size = label.MaxSize = font.FontSize;
    }
}
