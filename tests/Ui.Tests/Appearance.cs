/*
 * Builds the text, localization, font and theme services from the assets of a world, so that tests
 * can show real texts and styles. Each service takes the ones made before it, so the order in the
 * constructor is fixed. A test can pass its own files or font settings. Without them the shipped
 * font settings are used and NoFiles stands for the content service.
 */
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Ui.Tests;

/// <summary>The shipped languages, fonts and themes, set up as the game does it.</summary>
internal sealed class Appearance
{
    public Appearance(World world, IResourceFiles? files = null, RichFontsControllerSettings? fonts = null)
    {
        var utils = new KivoUtils();
        utils.Initialize();
        Texts = new(new LanguageDetector(utils), world.Assets.Load<LocalizationRichFiles>("texts/languages"), world.Assets.Load<CultureInfoConfig>("texts/numbers"));
        Texts.Initialize();
        Localization = new(Texts);
        Localization.Initialize();
        Listener = new(Localization);
        Fonts = new(Localization, fonts ?? world.Assets.Load<RichFontsControllerSettings>("fonts/styles/styles"), new() { ResourcesProvider = files ?? new NoFiles() });
        Fonts.Initialize();
        Themes.Init(new PrefsDataProvider(new GeneralJsonProvider()), world.Assets.Load<ThemesCatalog>("themes/themes"));
        // Created for what its constructor does with the three services, so the object is not
        // kept. It comes last because it needs all of them set up.
        _ = new SystemPreferences(Texts, Localization, Themes);
    }

    public LocalizationTextFileProvider Texts { get; }
    public LocalizationController Localization { get; }
    public LocalizationListener Listener { get; }
    public RichFontsController Fonts { get; }
    public ThemeManager Themes { get; } = new();

    /// <summary>The content service of a player who is offline.</summary>
    private sealed class NoFiles : IResourceFiles
    {
        public bool IsResourceCached(string resourceId) => false;

        public bool GetResourcePath(string resourceId, out string? resourcePath)
        {
            resourcePath = null;
            return false;
        }

        /// <summary>
        /// Reports the failure at once, within the call, and leaves both success callbacks unused,
        /// so a caller does not wait for a download.
        /// </summary>
        public void GetResourcePathAsync(string resourceId, Action<string> onSuccess, Action onFailed, Action<string> onRetrySuccess, int priority) => onFailed();
    }
}
