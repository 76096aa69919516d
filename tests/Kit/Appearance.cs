/*
 * Builds the services for texts, fonts and themes in the order in which they depend on each other.
 * The detector needs initialized KivoUtils, the localization needs the texts, and the fonts need
 * the localization. SystemPreferences comes last because it takes the finished texts, localization
 * and themes.
 */
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Kit;

/// <summary>
/// Loads the shipped languages, fonts and themes like the game. A test can give a wrong folder, to simulate a damaged
/// installation.
/// </summary>
public sealed class Appearance
{
    /// <summary>
    /// The folder is put directly before each path, so it must end with a slash: "broken/" gives
    /// "broken/texts/languages". It does not affect font settings that are passed in, since the
    /// shipped ones are then not loaded.
    /// </summary>
    public Appearance(
        World world,
        IResourceFiles? files = null,
        RichFontsControllerSettings? fonts = null,
        string folder = ""
    )
    {
        var utils = new KivoUtils();
        utils.Initialize();
        Texts = new(
            new LanguageDetector(utils),
            world.Assets.Load<LocalizationRichFiles>(folder + "texts/languages"),
            world.Assets.Load<CultureInfoConfig>(folder + "texts/numbers")
        );
        Texts.Initialize();
        Localization = new(Texts);
        Localization.Initialize();
        Listener = new(Localization);
        Fonts = new(
            Localization,
            fonts ?? world.Assets.Load<RichFontsControllerSettings>(folder + "fonts/styles/styles"),
            new() { ResourcesProvider = files ?? new NoFiles() }
        );
        Fonts.Initialize();
        Themes.Init(
            new PrefsDataProvider(new GeneralJsonProvider()),
            world.Assets.Load<ThemesCatalog>(folder + "themes/themes")
        );
        // Only the constructor's effect on the three services is needed, so the object is not
        // kept.
        _ = new SystemPreferences(Texts, Localization, Themes);
    }

    public LocalizationTextFileProvider Texts { get; }
    public LocalizationController Localization { get; }
    public LocalizationListener Listener { get; }
    public RichFontsController Fonts { get; }
    public ThemeManager Themes { get; } = new();

    /// <summary>A content service for a player who is offline.</summary>
    private sealed class NoFiles : IResourceFiles
    {
        public bool IsResourceCached(string resourceId) => false;

        public bool GetResourcePath(string resourceId, out string? resourcePath)
        {
            resourcePath = null;
            return false;
        }

        /// <summary>
        /// Fails before it returns, so callers must accept a callback during the call. Neither of
        /// the success callbacks follows.
        /// </summary>
        public void GetResourcePathAsync(
            string resourceId,
            Action<string> onSuccess,
            Action onFailed,
            Action<string> onRetrySuccess,
            int priority
        ) => onFailed();

        public void InvalidateResource(string resourceId) { }
    }
}
