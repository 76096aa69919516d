/*
 * Builds the services by hand and binds them in the order of their dependencies. InitContainer
 * first makes two stores, one for settings and one for game records, and hands them to the
 * services that save something. BindAppearance then prepares language, fonts and themes before the
 * game services are made. Services that need an earlier one get it from a local variable or
 * through GetInstance, so moving a Bind call can break those after it.
 */
using KivoChess.Chess;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>The services that a match needs, made at once and without the native side. The app's own composition takes its place.</summary>
public sealed class KivoChessProjectContext : ProjectContext
{
    protected override void InitContainer()
    {
        var settings = new PrefsDataProvider(new GeneralJsonProvider());
        var records = new KivoChessBinaryFileDataProvider(ApplicationUtils.SaveDirectory, new KivoChessSerializer());
        BindAppearance(settings);

        var app = new KivoAppController();
        Bind(new AppStateObserver(app));
        Bind(new UserProfileManager(settings, new SomeInstallation()));
        Bind(new KivoChessAnalytics());
        Bind(new InputLocker());
        Bind(new NewModesLevelsProvider(NewModesType.Off));
        Bind(World.Assets.Load<ConfigsHolder>("data/configs"));
        Bind(new DifficultyProvider());
        Bind(new AvatarsProvider(settings));
        Bind(new GameOptionsProvider(records));
        Bind(new GameSaveProvider(records));
        Bind(new MatchSaveProvider(records));
        Bind(new TutorialDataProvider(records) { TutorialCompleted = true });
        // GetInstance finds the levels provider only because it was bound above; the exclamation
        // mark hides a null from the compiler, not at run time.
        Bind(new HintVisualDataProvider(records, new(GetInstance<NewModesLevelsProvider>()!)));
        var profile = new GameProfileManager(records);
        Bind(profile);
        Bind(new ProgressProvider(records, GetInstance<NewModesLevelsProvider>()!));
        Bind(new GameStartPlacementResolver());
        Bind(new GameModeController(profile));
        Bind(new NewModeRemoteBalanceProvider());
        Bind(new KivoChessAdsManager());
        Bind(new GsInterDataProvider());
        Bind(new PlayerCheckAnimationCountProvider());
        Bind(new OpponentCheckAnimationCountProvider());
        Bind(new PromotionPopupLayoutProvider());
        var games = new GameManager();
        Bind(games);
        // Passed as a function, so the reminder reads the current game whenever it asks, and not
        // the one that exists while the services are being made.
        Bind(new HintsReminder(profile, records, GetInstance<NewModesLevelsProvider>()!, () => games.Game));
        var undoes = new UndoCountProvider(profile, GetInstance<InputLocker>()!, new(), GetInstance<KivoChessAnalytics>()!);
        // Grants the starting undoes once per settings store. A missing flag counts as false, so
        // the first run enters here and later runs keep the count that the player has left.
        if (!settings.GetValue(DataKeys.StartUndoSet, false))
        {
            settings.SetValue(DataKeys.StartUndoSet, true);
            undoes.SetStartValue();
        }
        Bind(undoes);
        var start = new StartNewModeGameCommand();
        Bind(start);
        // The same object is bound under both types, so the menu and the options window, which ask
        // for different ones, share one command.
        Bind<StartNewGameCommand>(start);
    }

    /// <summary>
    /// Each step uses the one before: the language detector needs the initialized utils,
    /// localization needs the loaded texts, and the fonts need localization. Only the localization
    /// listener is bound; the rest stays local to this method.
    /// </summary>
    private void BindAppearance(IDataProvider settings)
    {
        var utils = new KivoUtils();
        utils.Initialize();
        var texts = new LocalizationTextFileProvider(
            new LanguageDetector(utils), World.Assets.Load<LocalizationRichFiles>("texts/languages"), World.Assets.Load<CultureInfoConfig>("texts/numbers"));
        texts.Initialize();
        var localization = new LocalizationController(texts);
        localization.Initialize();
        new RichFontsController(localization, World.Assets.Load<RichFontsControllerSettings>("fonts/styles/styles"), new() { ResourcesProvider = new NoFiles() }).Initialize();
        var themes = new ThemeManager();
        themes.Init(settings, World.Assets.Load<ThemesCatalog>("themes/themes"));
        _ = new SystemPreferences(texts, localization, themes);
        Bind<ILocalizationListener>(new LocalizationListener(localization));
    }

    /// <summary>
    /// Fixed answers for the profile manager: always the first session, and empty identifiers.
    /// </summary>
    private sealed class SomeInstallation : IKivoAppInfo
    {
        public int SessionNumber => 1;
        public string Eaid => "";
        public string InstallationId => "";
        public string AdvertisingId => "";
        /// <summary>
        /// Read from the clock on every call, so the date moves on with time and is not a stored
        /// moment.
        /// </summary>
        public DateTime InstallDate => World.Current.Clock.Utc;
        /// <summary>
        /// Empty accessors accept subscribers without keeping them, so the event is never raised.
        /// </summary>
        public event KivoSessionStateDelegate? SessionStateChanged { add { } remove { } }
    }

    /// <summary>
    /// Reports every font resource as absent.
    /// </summary>
    private sealed class NoFiles : IResourceFiles
    {
        public bool IsResourceCached(string resourceId) => false;
        /// <summary>
        /// Assigns null and then compares it, which always gives false.
        /// </summary>
        public bool GetResourcePath(string resourceId, out string? resourcePath) => (resourcePath = null) is not null;
        /// <summary>
        /// Fails at once, within the call itself; neither success callback is ever run.
        /// </summary>
        public void GetResourcePathAsync(string resourceId, Action<string> onSuccess, Action onFailed, Action<string> onRetrySuccess, int priority) => onFailed();
    }
}
