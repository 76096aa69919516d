using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A label that follows the language: its font, and whatever else a derived class adds.</summary>
public abstract class LocalizedRichComponent : Component
{
    /// <summary>Also takes size and spacings of the text style, not only its letters.</summary>
    [Authored] public bool NeedUpdateFontStyleSettings = true;

    [Authored] private ProjectFontStyle _fontStyle;

    public event Action? Changed;

    public virtual ProjectFontStyle ProjectFontStyle
    {
        get => _fontStyle;
        set
        {
            if (_fontStyle == value) return;
            _fontStyle = value;
            UpdateFonts();
        }
    }

    protected LocalizationControllerBase? Localization { get; private set; }
    protected RichFontsControllerBase? Fonts { get; private set; }

    /// <summary>The label on this object; while that is hidden, also the first one below.</summary>
    protected Label? Label { get; private set; }

    private protected MirroredLayout? Layout { get; private set; }

    protected virtual LocalizationControllerBase? CreateLocalizationController() => LocalizationControllerBase.Instance;
    protected virtual RichFontsControllerBase? CreateFontsController() => RichFontsControllerBase.Instance;
    protected virtual void OnLanguageChange() { }
    protected virtual void OnTextComponentsUpdate() { }

    /// <summary>A style that the language's fonts lack leaves the label as it is.</summary>
    protected virtual void UpdateFonts()
    {
        if (Label is null || Fonts?.GetFont(ProjectFontStyle) is not { } font) return;
        Label.Font = font.Asset;
        if (NeedUpdateFontStyleSettings)
        {
            (Label.LetterSpacing, Label.LineSpacing) = (font.CharSpace, font.LineSpace);
            Label.Size = Label.MaxSize = font.FontSize;
        }
        InvokeChanged();
    }

    protected void InvokeChanged() => World.Log.Notify(Changed, static listener => listener());

    protected override void OnStarted()
    {
        Label = Node.Get<Label>() ?? (Node.ActiveInTree ? null : Node.GetBelow<Label>());
        Layout = new(Node, Label);
        Init();
        Subscribe();
    }

    protected override void OnDestroyed() => Unsubscribe();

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
}
