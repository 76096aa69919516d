using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Offers;

/// <summary>
/// Provides texts and fonts for the rating question. They come from a pack of the content service, so that they can
/// change without a new version of the game. The game's own texts are used until the pack is loaded, and for languages
/// that it does not have.
/// </summary>
public sealed class RateUsLocalizationFacade(
    IDataProvider dataProvider,
    IResourceFiles resourcesProvider,
    ILanguageDetector languageDetector,
    LocalizationControllerBase projectController,
    RichFontsControllerBase? projectFontsController,
    CultureInfoConfig cultureInfoConfig,
    RichFontsControllerSettings rateUsFontsSettings,
    IConfigController configController
)
{
    private const string LocalizationResourceId = "rate_us_loc";
    private const string PreferredLanguageKey = "rate_preferred_language_code";

    private sealed record Source(LocalizationControllerBase Texts, RichFontsControllerBase? Fonts)
    {
        public LocalizationListener Listener { get; } = new(Texts);
    }

    private readonly Source _projectSource = new(projectController, projectFontsController);
    private Source? _moduleSource;
    private Source? _current;
    private RichFontsController? _moduleFonts;
    private RateUsLogicController _rateUsLogic = null!;
    private bool _isLoading;
    private bool _moduleHasSuchLanguage;

    public ILocalizationListener LocalizationListener => Current.Listener;
    public LocalizationControllerBase CurrentController => Current.Texts;
    public RichFontsControllerBase? CurrentFontsController => Current.Fonts;

    private Source Current => _current ?? _projectSource;

    public void Initialize(RateUsLogicController rateUsLogic)
    {
        _rateUsLogic = rateUsLogic;
        configController.ConfigUpdated += TryToInitializeRateUsLocalization;
        TryToInitializeRateUsLocalization();
    }

    /// <summary>
    /// Chooses the texts and fonts for the next question, because the language or the downloaded fonts may have
    /// changed.
    /// </summary>
    public void SelectLocalizationController()
    {
        SelectLanguage();
        _current = _moduleHasSuchLanguage && _moduleFonts is { IsFontReady: true } ? _moduleSource : _projectSource;
    }

    /// <summary>Prefers a language to those of the device, only for the rating question.</summary>
    public void SetPreferredLanguage(string languageCode)
    {
        dataProvider.SetValue(PreferredLanguageKey, languageCode);
        SelectLanguage();
    }

    public void ResetPreferredLanguage()
    {
        dataProvider.Delete<string>(PreferredLanguageKey);
        SelectLanguage();
    }

    /// <summary>Whether the question needs texts. The platform's dialog does not.</summary>
    private bool ShouldUseCustomLocalization =>
        _rateUsLogic.GetConfigFromNative() is { IsEnabled: true, CustomUiForAndroid: true };

    private void TryToInitializeRateUsLocalization()
    {
        if (_isLoading || _moduleSource is not null || !ShouldUseCustomLocalization)
            return;
        _isLoading = true;
        resourcesProvider.GetResourcePathAsync(
            LocalizationResourceId,
            OnDownloaded,
            OnFailed,
            OnDownloaded,
            priority: 0
        );

        void OnFailed()
        {
            _isLoading = false;
            RateUsAnalytics.SendLocalizationDownloadFailedEvent(LocalizationResourceId);
        }
    }

    private void OnDownloaded(string path)
    {
        _isLoading = false;
        if (_moduleSource is not null)
            return;
        Bundle? package = null;
        try
        {
            package = World.Current.Assets.Open(path);
            CreateModuleSource(
                package.First<LocalizationTextFiles>() ?? throw new AssetException($"The pack {path} contains no texts")
            );
        }
        catch (AssetException problem)
        {
            package?.Close(keepLoaded: false);
            World.Current.Log.Warn($"The texts for ratings cannot be read: {problem.Message}");
            RateUsAnalytics.SendLocalizationReadFailedEvent(LocalizationResourceId);
            resourcesProvider.InvalidateResource(LocalizationResourceId);
        }
    }

    private void CreateModuleSource(LocalizationTextFiles files)
    {
        var texts = new LocalizationTextFileProvider(languageDetector, files, cultureInfoConfig);
        texts.Initialize();
        var controller = new RateUsLocalizationController(texts);
        controller.Initialize();
        _moduleFonts = new(
            controller,
            rateUsFontsSettings,
            new()
            {
                ResourcesProvider = resourcesProvider,
                DownloadFailed = RateUsAnalytics.SendFontDownloadFailedEvent,
                ReadFailed = RateUsAnalytics.SendFontReadFailedEvent,
            }
        );
        _moduleFonts.Initialize(forWholeGame: false);
        _moduleSource = new(controller, _moduleFonts);
        SelectLanguage();
    }

    /// <summary>Selects the first of the player's languages in which the downloaded pack has texts.</summary>
    private void SelectLanguage()
    {
        if (_moduleSource is null)
            return;
        var known = _moduleSource.Texts.GetLanguagesList();
        string[] wanted = [dataProvider.GetValue(PreferredLanguageKey, ""), .. languageDetector.GetLocalizationCodes()];
        var code = Array.Find(wanted, code =>
            LocalizationTextFileProviderBase.FormatLangCode(code, out var parts) is { Length: > 0 } whole
            && (known.Contains(whole) || known.Contains(parts[0]))
        );
        _moduleHasSuchLanguage = code is not null;
        _moduleSource.Texts.SetLanguage(code);
    }

    /// <summary>Provides the texts of the downloaded pack. The game's other texts have their own controller.</summary>
    private sealed class RateUsLocalizationController(ILocalizationFileProvider provider)
        : LocalizationControllerBase(provider);
}
