using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Demo;

/// <summary>
/// Three tools for people who love chess, beside the game. They have its looks and nothing else of it: no consent, no service,
/// and none of the player's records. What they keep is in a folder of their own, so they can run beside the game.
/// </summary>
public sealed class DemoApp : IApp
{
    /// <summary>Below the data folder.</summary>
    public const string Folder = "demo/";

    public void Begin(World world)
    {
        (ChessLog.Info, ChessLog.Warning) = (world.Log.Info, world.Log.Warn);
        var texts = new LocalizationTextFileProvider(new NoDeviceLanguages(), world.Assets.Load<LocalizationRichFiles>("data/demo/languages"), cultures: null);
        texts.Initialize();
        var localization = new LocalizationController(texts);
        localization.Initialize();
        RichFontsControllerBase.Instance = new DemoFonts(world.Assets.Load<RichFontFile>("fonts/styles/european"));
        var themes = new SystemTheme();
        themes.Init(new PrefsDataProvider(new GeneralJsonProvider()), world.Assets.Load<ThemesCatalog>("themes/themes"));
        _ = new SystemPreferences(texts, localization, themes);
        PlaybackController.AddSettings(world.Assets.Load<SoundEngineSettingsScriptable>("data/demo/sounds"));
        world.Scenes.Build = (name, root) => world.Assets.Load<Node>($"demo/{name.ToLowerInvariant()}").Copy(root);
        MainMenu.ToMainMenu();
    }

    /// <summary>The tools speak English only.</summary>
    private sealed class NoDeviceLanguages : ILanguageDetector
    {
        public string[] GetLocalizationCodes() => [];
        public List<LocalizationLanguage> GetLanguages() => [];
    }

    private sealed class DemoFonts(RichFontFile file) : RichFontsControllerBase
    {
        public override IRichFont? GetFont(ProjectFontStyle style) => Array.Find(file.Fonts, font => font.Style == style);
    }

    /// <summary>Follows the system and keeps nothing: the settings in the store are the game's.</summary>
    private sealed class SystemTheme : ThemeManager
    {
        protected override ThemeManagerData LoadData() => new();
        protected override void Save() { }
    }
}
