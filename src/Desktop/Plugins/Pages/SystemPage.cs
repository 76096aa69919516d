using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Desktop;

/// <summary>
/// A page of the device's own that lies over the game, such as a question of consent or an advertisement. It comes from a
/// template that needs nothing but the engine, because it may be there before the game has themes and languages.
/// </summary>
internal sealed partial class SystemPage
{
    private const int MinSortingOrder = 1000;    // above all that the game draws

    /// <summary>How much larger than the game's screens the other pages are drawn on a tablet, because they hold little.</summary>
    private const float TabletScale = 1.2f;

    /// <summary>A picture for light and dark, by their names.</summary>
    private const string Hero = "art/rounds-hero", DarkHero = "art/rounds-hero-dark";

    /// <summary>How the colours of the templates look at night. No colour is on both sides, so there is a way back.</summary>
    private static readonly Dictionary<string, string> _dark = new()
    {
        ["#F3F6FA"] = "#151D29", ["#E6ECF4"] = "#101722", ["#FFFFFF"] = "#202B3B", ["#344861"] = "#EDF2F8", ["#64748B"] = "#9AA9BD",
        ["#ADB6C2"] = "#66768C", ["#2E86ED"] = "#3F93F2", ["#E8F2FE"] = "#1E3350", ["#E3E9F0"] = "#2E3B4E", ["#D3DAE3"] = "#3A4A5F",
        ["#14233A"] = "#05090F", ["#FF3B30"] = "#FF5A50",
    };

    /// <summary>At night a shadow must be black and stronger, or it would shine.</summary>
    private const float DarkShadowFactor = 3, MaxDarkShadowOpacity = 0.4f;

    private readonly LocalDevice _device;
    private readonly Action _back;
    private readonly Dictionary<Label, string> _arabicTexts = [];
    private readonly Dictionary<Shadow, Color> _shadows = [];       // as they are by day
    private bool _isDark;
    private float _scale = 1;

    private SystemPage(LocalDevice device, Node root, Action back) => (_device, Root, _back) = (device, root, back);

    public Node Root { get; }
    public bool IsOpen => Root.Alive;

    public static SystemPage Open(LocalDevice device, string template, Action? back = null)
    {
        var world = device.World;
        var isTablet = world.Screen.Profile.Turns;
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
        if (device.Texts.IsArabic) page.Mirror();
        foreach (var label in root.AllBelow<Label>()) page.SetText(label, device.Texts[label.Text]);
        if (isSheet)
        {
            root.Add<ClickBeside>().Init(page.Content, page._back);
            page.SlideIn();
        }
        device.Pages.Add(page);
        page.UpdateCover();
        return page;
    }

    /// <summary>Gives the page the units of the game's screens, whatever size and shape the window has.</summary>
    private void FitScreen() => Root.Get<Canvas>()!.Units = _device.World.Screen.DevicePixels / _device.World.Screen.Scale / _scale;

    public void Close() => Close(delayFrames: 0);

    /// <param name="delayFrames">So long the game, which goes on at once, needs for something of its own. Until then the player would look at an empty screen.</param>
    public void Close(int delayFrames)
    {
        _device.Pages.Remove(this);
        _device.World.SystemSettings.Changed -= ApplyTheme;
        _device.World.Screen.Resized -= FitScreen;
        UpdateCover();
        if (_isOnSheet) SlideOut();
        else if (delayFrames == 0) Root.Destroy();
        else _device.World.Start(Vanish());

        IEnumerator<Wait> Vanish()
        {
            for (var frame = 0; frame < delayFrames; frame++) yield return Wait.NextFrame;
            Root.Destroy();
        }
    }

    public T Part<T>(string path) where T : class => Root.Find(path)?.Get<T>()
        ?? throw new InvalidOperationException($"The page {Root.Name} has no {typeof(T).Name} at '{path}'");

    public void OnTap(string path, Action action) => Part<Button>(path).Clicked += action;

    public void SetText(string path, string text) => SetText(Part<Label>(path), text);

    /// <summary>Arabic reaches a label as it is seen, line by line. A text without it, such as a path, stays as it is.</summary>
    public void SetText(Label label, string text)
    {
        if (!text.Any(letter => letter is >= '\u0600' and <= '\u06FF')) label.Text = text;
        else if (_arabicTexts.GetValueOrDefault(label) != text)
        {
            _arabicTexts[label] = text;
            label.Text = ArabicSupport.Fix(text, showTashkeel: false, useHinduNumbers: false);
            _device.World.LayOutNow();
            label.FixArabicLines(isFixArabic: true);
        }
    }

    /// <summary>Arabic runs from right to left, and so does the whole page. Letters stay as they are, and pictures except arrows.</summary>
    private void Mirror()
    {
        foreach (var child in Root.Children) child.Scale = new(-1, 1);
        foreach (var visual in Root.AllBelow<Visual>())
        {
            if (visual is Label label) label.Align = ArabicRichTextHelper.InvertHorizontalTextAlignment(label.Align);
            var isArt = visual is Image { Picture.Name: not ("icons/back" or "icons/chevron-right-small") } && visual.Node.Children.Count == 0;
            if (visual is Label || isArt) visual.Node.Scale = new(-1, 1);
        }
    }

    /// <summary>At night white paper gets dark, but not a switch's knob, nor what only lets a picture, a gradient or a button's text show as it is.</summary>
    private void ApplyTheme()
    {
        if (_isDark == _device.World.SystemSettings.Dark) return;
        _isDark = !_isDark;
        foreach (var visual in Root.AllBelow<Visual>())
        {
            if (visual is Shadow shadow)
            {
                _shadows.TryAdd(shadow, shadow.Color);
                shadow.Color = _isDark ? Color.Black.WithAlpha(Math.Min(_shadows[shadow].A * DarkShadowFactor, MaxDarkShadowOpacity)) : _shadows[shadow];
                continue;
            }
            if (visual is Image { Picture.Name: Hero or DarkHero } hero) hero.Picture = _device.World.Assets.Load<Picture>(_isDark ? DarkHero : Hero);
            var isPaper = visual is Image { Picture: null, Node.Name: not "Knob" } && visual.Node.Get<Gradient>() is null;
            if (isPaper || visual.Color != Color.White) visual.Color = GetThemedColor(visual.Color, _isDark);
        }
        foreach (var gradient in Root.AllBelow<Gradient>()) (gradient.From, gradient.To) = (GetThemedColor(gradient.From, _isDark), GetThemedColor(gradient.To, _isDark));
    }

    /// <summary>What is there before any page is. The game's themes have the same.</summary>
    public static Color BackgroundColor(bool isDark) => GetThemedColor("#F3F6FA", isDark);

    /// <summary>One of the templates' colours, by day or at night.</summary>
    public static Color GetThemedColor(string color, bool isDark) => GetThemedColor(Color.Parse(color), isDark);

    private static Color GetThemedColor(Color color, bool isDark)
    {
        foreach (var (light, dark) in _dark)
            if (Color.Parse(isDark ? light : dark) == color.WithAlpha(1)) return Color.Parse(isDark ? dark : light).WithAlpha(color.A);
        return color;
    }

    private void UpdateCover() => _device.World.Cover = _device.Pages is [.., var top] ? top._back : null;
}
