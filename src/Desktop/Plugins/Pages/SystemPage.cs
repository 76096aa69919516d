using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Desktop;

/// <summary>
/// A page of the device above the game, such as the question of consent or an ad. Its template uses only the engine,
/// because the page may open before the game has loaded its themes and languages.
/// </summary>
internal sealed partial class SystemPage
{
    private const int MinSortingOrder = 1000; // above everything in the game

    /// <summary>
    /// Scale of pages that have no template for tablets. They have little content, so they are drawn larger than the
    /// game's screens.
    /// </summary>
    private const float TabletScale = 1.2f;

    /// <summary>The page's picture in the light theme.</summary>
    private const string Hero = "art/rounds-hero";

    /// <summary>The page's picture in the dark theme.</summary>
    private const string DarkHero = "art/rounds-hero-dark";

    /// <summary>
    /// Colours of the templates in the light theme, with those in the dark theme. No colour is in both themes, so that
    /// the change can be reversed.
    /// </summary>
    private static readonly Dictionary<string, string> _dark = new()
    {
        ["#F3F6FA"] = "#151D29",
        ["#E6ECF4"] = "#101722",
        ["#FFFFFF"] = "#202B3B",
        ["#344861"] = "#EDF2F8",
        ["#64748B"] = "#9AA9BD",
        ["#ADB6C2"] = "#66768C",
        ["#2E86ED"] = "#3F93F2",
        ["#E8F2FE"] = "#1E3350",
        ["#E3E9F0"] = "#2E3B4E",
        ["#D3DAE3"] = "#3A4A5F",
        ["#14233A"] = "#05090F",
        ["#FF3B30"] = "#FF5A50",
    };

    /// <summary>
    /// How much less transparent shadows are in the dark theme. A lighter shadow would look like a glow.
    /// </summary>
    private const float DarkShadowFactor = 3;

    /// <summary>Largest opacity of a shadow in the dark theme.</summary>
    private const float MaxDarkShadowOpacity = 0.4f;

    private readonly LocalDevice _device;
    private readonly Action _back;
    private readonly Dictionary<Label, string> _arabicTexts = [];
    private readonly Dictionary<Shadow, Color> _shadows = []; // colours in the light theme
    private bool _isDark;
    private float _scale = 1;

    private SystemPage(LocalDevice device, Node root, Action back)
    {
        _device = device;
        Root = root;
        _back = back;
    }

    public Node Root { get; }
    public bool IsOpen => Root.Alive;

    public static SystemPage Open(LocalDevice device, string template, Action? back = null)
    {
        var world = device.World;
        var isTablet = world.Screen.Profile.CanRotate;
        var isSheet = isTablet && _sheetTemplates.Contains(template);
        var isMadeForTablet = isSheet || isTablet && template == "consent";
        var root = world.Assets.Load<Node>($"device/{template}{(isMadeForTablet ? "-tablet" : "")}").Copy();
        root.KeepAcrossScenes();
        var canvas = root.Get<Canvas>()!;
        canvas.Order = new(DrawLayer.UI, MinSortingOrder + device.Pages.Count);

        var page = new SystemPage(device, root, back ?? (static () => { })) { _isSheet = isSheet };
        if (isTablet)
        {
            page._scale = isMadeForTablet || root.Find("Safe") is null ? 1 : TabletScale;
            page.FitScreen();
            world.Screen.Resized += page.FitScreen;
        }
        if (template != "advert")
        {
            page.ApplyTheme();
            world.SystemSettings.Changed += page.ApplyTheme;
        }
        if (device.Texts.IsArabic)
            page.Mirror();
        foreach (var label in root.AllBelow<Label>())
            page.SetText(label, device.Texts[label.Text]);
        if (isSheet)
        {
            root.Add<ClickBeside>().Init(page.Content, page._back);
            page.SlideIn();
        }
        device.Pages.Add(page);
        page.UpdateCoveringPage();
        return page;
    }

    /// <summary>Gives the page the same units as the game's screens for every size of the window.</summary>
    private void FitScreen() =>
        Root.Get<Canvas>()!.ReferenceSize =
            _device.World.Screen.PixelsWithoutMargin / _device.World.Screen.Scale / _scale;

    public void Close() => Close(delayFrames: 0);

    /// <param name="delayFrames">
    /// Number of frames for which the page stays visible, because the game needs them to show its next screen.
    /// </param>
    public void Close(int delayFrames)
    {
        _device.Pages.Remove(this);
        _device.World.SystemSettings.Changed -= ApplyTheme;
        _device.World.Screen.Resized -= FitScreen;
        UpdateCoveringPage();
        if (_isOnSheet)
            SlideOut();
        else if (delayFrames == 0)
            Root.Destroy();
        else
            _device.World.Start(Vanish());

        IEnumerator<Wait> Vanish()
        {
            for (var frame = 0; frame < delayFrames; frame++)
                yield return Wait.NextFrame;
            Root.Destroy();
        }
    }

    public T Part<T>(string path)
        where T : class =>
        Root.Find(path)?.Get<T>()
        ?? throw new InvalidOperationException($"The page {Root.Name} has no {typeof(T).Name} at '{path}'");

    public void OnTap(string path, Action action) => Part<Button>(path).Clicked += action;

    public void SetText(string path, string text) => SetText(Part<Label>(path), text);

    /// <summary>Sets a text. Arabic text is first put into the order in which it is displayed, line by line.</summary>
    public void SetText(Label label, string text)
    {
        if (!text.Any(letter => letter is >= '\u0600' and <= '\u06FF'))
            label.Text = text;
        else if (_arabicTexts.GetValueOrDefault(label) != text)
        {
            _arabicTexts[label] = text;
            label.Text = ArabicSupport.Fix(text, showTashkeel: false, useHinduNumbers: false);
            _device.World.LayOutNow();
            label.FixArabicLines(isFixArabic: true);
        }
    }

    /// <summary>
    /// Mirrors the page for Arabic, which is read from right to left. Texts and pictures are not mirrored, except for
    /// pictures of arrows.
    /// </summary>
    private void Mirror()
    {
        foreach (var child in Root.Children)
            child.Scale = new(-1, 1);
        foreach (var visual in Root.AllBelow<Visual>())
        {
            if (visual is Label label)
                label.Align = ArabicRichTextHelper.InvertHorizontalTextAlignment(label.Align);
            var isArt =
                visual is Image { Picture.Name: not ("icons/back" or "icons/chevron-right-small") }
                && visual.Node.Children.Count == 0;
            if (visual is Label || isArt)
                visual.Node.Scale = new(-1, 1);
        }
    }

    /// <summary>
    /// Changes the colours to the system's theme. Some white parts keep their colour: the knob of a switch, and parts
    /// whose colour comes from a picture, a gradient or a button.
    /// </summary>
    private void ApplyTheme()
    {
        if (_isDark == _device.World.SystemSettings.Dark)
            return;
        _isDark = !_isDark;
        foreach (var visual in Root.AllBelow<Visual>())
        {
            if (visual is Shadow shadow)
            {
                _shadows.TryAdd(shadow, shadow.Color);
                shadow.Color = _isDark
                    ? Color.Black.WithAlpha(Math.Min(_shadows[shadow].A * DarkShadowFactor, MaxDarkShadowOpacity))
                    : _shadows[shadow];
                continue;
            }
            if (visual is Image { Picture.Name: Hero or DarkHero } hero)
                hero.Picture = _device.World.Assets.Load<Picture>(_isDark ? DarkHero : Hero);
            var isPaper =
                visual is Image { Picture: null, Node.Name: not "Knob" } && visual.Node.Get<Gradient>() is null;
            if (isPaper || visual.Color != Color.White)
                visual.Color = GetThemedColor(visual.Color, _isDark);
        }
        foreach (var gradient in Root.AllBelow<Gradient>())
        {
            gradient.From = GetThemedColor(gradient.From, _isDark);
            gradient.To = GetThemedColor(gradient.To, _isDark);
        }
    }

    /// <summary>
    /// Returns the background colour before any page is open. It is the same as in the game's themes.
    /// </summary>
    public static Color BackgroundColor(bool isDark) => GetThemedColor("#F3F6FA", isDark);

    /// <summary>Returns a colour of the templates as it looks in the light or the dark theme.</summary>
    public static Color GetThemedColor(string color, bool isDark) => GetThemedColor(Color.Parse(color), isDark);

    private static Color GetThemedColor(Color color, bool isDark)
    {
        foreach (var (light, dark) in _dark)
            if (Color.Parse(isDark ? light : dark) == color.WithAlpha(1))
                return Color.Parse(isDark ? dark : light).WithAlpha(color.A);
        return color;
    }

    private void UpdateCoveringPage() =>
        _device.World.SystemPageBackAction = _device.Pages is [.., var top] ? top._back : null;
}
