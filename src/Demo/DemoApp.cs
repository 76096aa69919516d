using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Demo;

/// <summary>
/// Three chess tools that run without the game: a board, puzzles and a player for recorded games. They look like the
/// game, but do not ask for consent, and use neither the service nor the player's progress. They save in a folder of
/// their own, so that they can run at the same time as the game.
/// </summary>
public sealed class DemoApp : IApp
{
    /// <summary>Folder for the files of the demo, relative to the data folder.</summary>
    public const string Folder = "demo/";

    public void Begin(World world)
    {
        ChessLog.Info = world.Log.Info;
        ChessLog.Warning = world.Log.Warn;
        var texts = new LocalizationTextFileProvider(
            new NoDeviceLanguages(),
            world.Assets.Load<LocalizationRichFiles>("data/demo/languages"),
            cultures: null
        );
        texts.Initialize();
        var localization = new LocalizationController(texts);
        localization.Initialize();
        RichFontsControllerBase.Instance = new DemoFonts(world.Assets.Load<RichFontFile>("fonts/styles/european"));
        var themes = new SystemTheme();
        themes.Init(
            new PrefsDataProvider(new GeneralJsonProvider()),
            world.Assets.Load<ThemesCatalog>("themes/themes")
        );
        _ = new SystemPreferences(texts, localization, themes);
        PlaybackController.AddSettings(world.Assets.Load<SoundEngineSettingsScriptable>("data/demo/sounds"));
        world.Scenes.Build = (name, root) => world.Assets.Load<Node>($"demo/{name.ToLowerInvariant()}").Copy(root);
        MainMenu.ToMainMenu();
    }

    /// <summary>Returns no languages, because the tools are only available in English.</summary>
    private sealed class NoDeviceLanguages : ILanguageDetector
    {
        public string[] GetLocalizationCodes() => [];

        public List<LocalizationLanguage> GetLanguages() => [];
    }

    private sealed class DemoFonts(RichFontFile file) : RichFontsControllerBase
    {
        public override IRichFont? GetFont(ProjectFontStyle style) =>
            Array.Find(file.Fonts, font => font.Style == style);
    }

    /// <summary>
    /// Uses the theme of the system and saves nothing, because the saved settings belong to the game.
    /// </summary>
    private sealed class SystemTheme : ThemeManager
    {
        protected override ThemeManagerData LoadData() => new();

        protected override void Save() { }
    }
}
