/*
 * Builds a small world with the event's theme and texts, into which tests put single parts of the
 * event. Show starts a TestRun and creates the pack while the world is being set up; the test then
 * loads parts with Load or a whole map with BuildMap. The pack registers itself as theme provider,
 * so colour and picture lookups end in the theme that ThemeChanged loaded last.
 */
using System.Runtime.CompilerServices;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps.Tests;

/// <summary>
/// Shows parts of an event without the game. Opens the event's packs like downloaded ones, and uses their colours and
/// texts.
/// </summary>
internal sealed class EventPack : IThemeProvider
{
    private readonly Bundle _resources;
    private ThemeStringKeysSetting _theme = null!;

    private EventPack(World world, string name)
    {
        _resources = Open(world, name);
        // Loads the theme before the pack is registered, since lookups through the provider use
        // _theme without a null check.
        ThemeChanged(ThemeManager.ThemeName!);
        ThemeManager.RegisterThemeProvider(this);
        LiveOpsLocalization.Initialize();
        // The texts lie in a second pack beside the first: "event-road" goes with
        // "event-road-texts".
        LiveOpsLocalization.AddEventLocalization(Open(world, $"{name}-texts").First<LocalizationTextFiles>());
        Screen = new Box("Screen") { Anchors = Anchors.Fill };
        Screen.Add<Canvas>();
        Screen.Add<CanvasScalerUtil>();
        Window = new Box("Window", Screen)
        {
            Anchors = Anchors.Fill,
            Scale = new(LiveOpsLocalization.IsArabic ? -1 : 1, 1),
        };
    }

    public Box Screen { get; }

    /// <summary>Parent for the parts of the event. Mirrored for Arabic, like the game's windows.</summary>
    public Box Window { get; }

    /// <summary>
    /// The caller attributes pass on the name and file of the calling test, so the run is started
    /// under these and not under Show.
    /// </summary>
    public static (TestRun Run, EventPack Pack) Show(
        string name,
        DeviceProfile? profile = null,
        string language = "en",
        bool dark = false,
        [CallerMemberName] string test = "",
        [CallerFilePath] string file = ""
    )
    {
        EventPack? pack = null;
        var run = TestRun.Start(
            world =>
            {
                _ = new Appearance(world);
                pack = new(world, name);
            },
            profile ?? DeviceProfile.PhoneShort,
            options: new() { Language = language, Dark = dark },
            test: test,
            file: file
        );
        // pack is set inside the callback, so this relies on Start having run it before returning.
        return (run, pack!);
    }

    public static Bundle Open(World world, string name) =>
        world.Assets.Open(Path.Combine(AppContext.BaseDirectory, "packs", $"{name}.zip"));

    /// <summary>Creates the map of the event's screen, without the rest of the screen.</summary>
    public MapController BuildMap(int[] stages, int[]? medals = null)
    {
        // The map sits inside the screen's prefab, so the whole screen is copied and its
        // controller removed. The map's parent then fills the window and is switched on by hand,
        // together with its touch gate.
        var screen = Load<LiveOpsMapScreenVc>("map/screen").Copy(Window);
        var map = screen.Node.GetBelow<MapController>()!;
        screen.Destroy();
        ((Box)map.Node.Parent!).FillParent();
        map.Node.Parent!.Active = true;
        map.Node.Parent.Get<TouchGate>()!.Enabled = true;
        // The layout is brought up to date first, because the parent has just been resized.
        map.World.LayOutNow();
        map.CreateMap(
            new() { LevelsByStage = [.. stages], MedalsByIncreasing = [.. medals ?? []] },
            null,
            Core.ScreenUtils.IsTablet,
            isLandscape: false
        );
        return map;
    }

    public T Load<T>(string path)
        where T : class => _resources.Load<T>(path);

    /// <summary>
    /// The out argument assigns value on every call, also when the result is false.
    /// </summary>
    public bool GetColor(string key, ref Color value) => _theme.GetColor(key, out value);

    public bool GetSprite(string key, ref Picture? value) => _theme.GetSprite(key, out value);

    public bool GetSpriteExtended(string key, ref Picture? value, ref float multiplier) =>
        _theme.GetSpriteExtended(key, out value, out multiplier);

    public bool GetState(string key, ref bool value) => _theme.GetValue(key, out value);

    public void ThemeChanged(string themeName) =>
        _theme = _resources.Load<ThemeStringKeysSetting>($"themes/{themeName}");
}
