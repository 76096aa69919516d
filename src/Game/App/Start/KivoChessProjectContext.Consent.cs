/*
 * Runs the second step of the start, once the player has answered about consent. The
 * ConsentAccepted event calls OnGdprAccepted, which runs CreateServices through
 * StartFailure.RunStartStep and then lets the base class go on. CreateServices builds its objects
 * in the order in which they need each other and registers them with Bind. Some are also kept in
 * fields, which the step for the test groups reads later. If a constructor throws, the rest of
 * CreateServices is skipped, and the error is logged and reported instead of thrown further.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>This part creates the services that have to wait for the player's answer about consent.</summary>
public sealed partial class KivoChessProjectContext
{
    [Authored]
    private Asset<LocalizationRichFiles> _texts;

    [Authored]
    private Asset<CultureInfoConfig> _numbers;

    [Authored]
    private Asset<ThemesCatalog> _themes;

    [Authored]
    private Asset<RichFontsControllerSettings> _fonts;

    [Authored]
    private Asset<SoundEngineSettingsScriptable> _sounds;

    /// <summary>
    /// Null until CreateServices has set them, so code that uses these fields has to run after the
    /// consent step.
    /// </summary>
    private SettingsStore _settings = null!;
    private UserProfileManager _userProfile = null!;
    private GameProfileManager _gameProfile = null!;
    private WindowsManagersResolver _windows = null!;
    private LocalizationListener _localizationListener = null!;
    /// <summary>
    /// Created here, but initialized only in CreateGameServices.
    /// </summary>
    private GameModeController _gameModes = null!;

    /// <summary>Creates the services after the player's answer. Modules that record data also get the answer.</summary>
    private void OnGdprAccepted(bool accepted)
    {
        // Removed first, so that a second answer cannot create the services again.
        _appController.ConsentAccepted -= OnGdprAccepted;
        StartFailure.RunStartStep(CreateServices);
        // The override below is empty, so the base method has to be called by name. It also runs
        // after a failed step, because RunStartStep catches the error.
        base.CheckStartLater();
    }

    /// <summary>
    /// Does nothing yet, because most services wait for the player's answer, and he may take his time.
    /// </summary>
    protected override void CheckStartLater() { }

    private void CreateServices()
    {
        KivoCrashlytics.Implementation = new KivoExceptionLoggerAndroid();
        Node.Add<KivoCrashlytics>();
        Deferred.SetOwner(this);
        Bind(new GameStartPlacementResolver());
        _ = MainThreadDispatcher.Instance;
        Bind<IStorageInfoProvider>(new TemplateStorageInfoProvider(_kivoUtils));

        var texts = new LocalizationTextFileProvider(new LanguageDetector(_kivoUtils), _texts.Value, _numbers.Value);
        texts.Initialize();
        var localization = new LocalizationController(texts);
        localization.Initialize();
        Bind<ILocalizationController>(localization);
        // CreateNetwork passes this listener to the provider of the request headers, so the field
        // must be set before that call.
        Bind<ILocalizationListener>(_localizationListener = new(localization));
        CreateNetwork();

        _kivoUtils.RequestPermissionForNotifications();
        _kivoUtils.RegisterForRemoteNotifications();

        Bind(_settings = new());
        UserProfileManager.SaveOfferedFeatures(_settings, GameFeatures.Of(World));
        Bind(_userProfile = new(_settings, _appController));
        Bind(_gameProfile = new(_saves));
        PlaybackController.AddSettings(_sounds.Value);
        // The event reports later changes only, so the next line applies the stored value once.
        _userProfile.IsSoundChanged += SetSoundEnabled;
        SetSoundEnabled(_userProfile.IsSound);
        var autoLock = new ScreenAutoLockAdapter();
        // One object serves both interfaces, so whoever reads the state sees what was set through
        // the adapter.
        Bind<IScreenAutoLockAdapter>(autoLock);
        Bind<IScreenAutoLockStateProvider>(autoLock);
        var configuration = new KivoConfig();
        Bind<IConfigController>(configuration);
        Bind(new ConfigWrapper(configuration));
        _windows = Node.Add<WindowsManagersResolver>();
        _windows.Initialize(_kivoUtils, _appController);
        Bind(_windows);
        // Needs the game profile from above, and is itself needed by the ads manager below.
        var tutorial = new TutorialDataProvider(_saves, _gameProfile.TotalFinishedRounds);
        Bind(tutorial);
        var ads = new KivoChessAdsManager(_settings, tutorial, _kivoUtils, _windows);
        Bind(ads);
        var themes = new ThemeManager();
        themes.Init(_settings, _themes.Value);
        _ = new SystemPreferences(texts, localization, themes);
        Bind<IDeviceTypeProvider>(new DeviceTypeProvider());
        Bind<IExternalUtils>(new ExternalUtilsController());
        Bind(new PlayerCheckAnimationCountProvider());
        Bind(new OpponentCheckAnimationCountProvider());
        Bind(new AvatarsProvider(_settings));
        Bind(new GameSaveProvider(_saves));
        Bind(new MatchSaveProvider(_saves));
        Bind(new AppStateObserver(_appController));
        Bind(new GameOptionsProvider(_saves));
        _appController.RemoveUserData += OnRemoveUserData;
        _appController.ContactSupport += () => _zendesk.ShowHelpCenter(0);
        if (!ScreenUtils.IsTablet)
            _fade.Node.GetBelow<BannerRectHandler>()?.Apply(ads);
        BindWithImplementation<IGameModes>(_gameModes = new());
        Bind(new ResultWidgetTemplates());
        Bind(new MenuScreens());

        // Uses _contentFiles, which is null until CreateNetwork has run.
        new RichFontsController(localization, _fonts.Value, new() { ResourcesProvider = _contentFiles }).Initialize();
        SetUpRewardedVideos(ads, configuration);
    }

    /// <summary>
    /// Adds and removes the mute reason under the same name, so turning the sound on takes back the
    /// reason that turning it off added.
    /// </summary>
    private static void SetSoundEnabled(bool isEnabled)
    {
        if (isEnabled)
            PlaybackController.RemoveSoundMuteReason(nameof(UserProfileManager));
        else
            PlaybackController.AddSoundMuteReason(nameof(UserProfileManager));
    }

    /// <summary>
    /// Calls done only after the data is cleared. If clearing throws, done is not called.
    /// </summary>
    private void OnRemoveUserData(Action done)
    {
        _userProfile.ClearAllUserData();
        done();
    }
}
