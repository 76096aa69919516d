using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Base class for labels that change with the language. Sets the font; derived classes can also set the text.
/// </summary>
public abstract class LocalizedRichComponent : Component
{
    /// <summary>Whether the label also gets the size and spacing of the text style.</summary>
    [Authored]
    public bool NeedUpdateFontStyleSettings = true;

    [Authored]
    private ProjectFontStyle _fontStyle;

    public event Action? Changed;

    public virtual ProjectFontStyle ProjectFontStyle
    {
        get => _fontStyle;
        set
        {
            if (_fontStyle == value)
                return;
            _fontStyle = value;
            UpdateFonts();
        }
    }

    protected LocalizationControllerBase? Localization { get; private set; }
    protected RichFontsControllerBase? Fonts { get; private set; }

    /// <summary>Label on this node. If there is none and the node is inactive, the first label below it.</summary>
    protected Label? Label { get; private set; }

    private protected MirroredLayout? Layout { get; private set; }

    protected virtual LocalizationControllerBase? CreateLocalizationController() => LocalizationControllerBase.Instance;

    protected virtual RichFontsControllerBase? CreateFontsController() => RichFontsControllerBase.Instance;

    protected virtual void OnLanguageChange() { }

    protected virtual void OnTextComponentsUpdate() { }

    /// <summary>
    /// Sets the font of the text style. The label keeps its font if the active language has none for this style.
    /// </summary>
    protected virtual void UpdateFonts()
    {
        if (Label is null || Fonts?.GetFont(ProjectFontStyle) is not { } font)
            return;
        Label.Font = font.Asset;
        if (NeedUpdateFontStyleSettings)
        {
            Label.LetterSpacing = font.CharSpace;
            Label.LineSpacing = font.LineSpace;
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
        if (Fonts is not null)
            Fonts.FontsUpdated += UpdateFonts;
    }

    protected void Unsubscribe()
    {
        if (Localization is not null)
        {
            Localization.OnLanguageChange -= OnLanguageChange;
            Localization.TextComponentsUpdate -= OnTextComponentsUpdate;
        }
        if (Fonts is not null)
            Fonts.FontsUpdated -= UpdateFonts;
    }
}
