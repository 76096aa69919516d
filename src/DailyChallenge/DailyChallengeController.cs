using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>
/// Entry point of the daily challenge. Each day has a position, which brings a star when it is won, and a month full of
/// stars brings a cup. The controller creates all services of the feature and follows the date.
/// </summary>
public sealed partial class DailyChallengeController : Component, IFrameHook
{
    private DailyChallengeInitializationData _data = null!;
    private DailyChallengeDataController _dataController = null!;
    private DailyChallengeCalendarDataController _calendar = null!;
    private DailyChallengeCacheManager _cacheManager = null!;
    private DailyChallengeResourceManager _resourceManager = null!;
    private DateTime _today;

    /// <summary>Raised after midnight, or when the device has another date.</summary>
    public event Action? OnDateChanged;
    public event Action? OnContentUpdated;

    /// <summary>Raised when another month can be played.</summary>
    public event Action<DateTime>? OnResourceBecameAvailable;

    public bool IsInitialized { get; private set; }

    /// <summary>Day of the level that the player has requested last.</summary>
    public DateTime LastRequestedLevelDate { get; set; }

    public DailyChallengeCommonData Data => _dataController.Data;
    public IDailyChallengeAppStateSender AppStateSender => _data.AppStateSender;
    public bool UseCustomImageForDays => _data.Settings.UseCustomImagesForDays;

    /// <summary>Starts the daily challenge. Can be called only once in each run.</summary>
    public void Initialize(DailyChallengeInitializationData data)
    {
        _data = data;
        _today = DailyChallengeTimeManager.Today;
        _dataController = new(data.Settings, data.DataProvider);
        _calendar = new();
        _cacheManager = new(data.DataProvider, _dataController);
        var backend = new DailyChallengeBackendApi(
            data.Settings,
            this,
            data.JsonProvider,
            data.KivoAppController,
            data.KivoAbController
        );
        _resourceManager = new(
            data.Settings,
            _dataController,
            _cacheManager,
            data.DataProvider,
            this,
            backend,
            new(_cacheManager)
        );
        var awards = new DailyChallengeAwardsManager(data.AwardsManager, _dataController, _resourceManager);
        var notifications = new DailyChallengeNotificationController(
            data.NotificationAdapter,
            data.LocalizationController
        );
        PlaybackController.AddSettings(data.SoundSettings);

        DailyChallengeContext.Bind(new DailyChallengeCupsProvider(_resourceManager, data.AwardsManager));
        DailyChallengeContext.Bind(_dataController);
        DailyChallengeContext.Bind(_calendar);
        DailyChallengeContext.Bind(_resourceManager);
        DailyChallengeContext.Bind(data.WindowsManager);
        DailyChallengeContext.Bind(_cacheManager);
        DailyChallengeContext.Bind(new DailyChallengeSoundController(data.AppStateSender));
        DailyChallengeContext.Bind(data.Settings);
        DailyChallengeContext.Bind(data.AppStateSender);
        DailyChallengeContext.Bind(data.KivoAppController);
        DailyChallengeContext.Bind(data.LocalizationController);
        DailyChallengeContext.Bind(this);
        if (data.LevelPreviewProvider is { } previews)
            DailyChallengeContext.Bind(previews);
        if (data.PlayButtonContentSettings is { } content)
            DailyChallengeContext.Bind(content);

        _calendar.Initialize(_dataController, this, data.LocalizationController);
        _resourceManager.Initialize(data.KivoAppController, this);
        awards.Initialize();
        ListenToApp();
        data.NotificationAdapter.NotificationsRequest += notifications.OnNotificationRequest;
        _resourceManager.OnContentUpdated += () => OnContentUpdated?.Invoke();
        _resourceManager.OnKpkDownloaded += key =>
        {
            if (DailyChallengeUtils.FromDateStringBackend(key, out var month))
                OnResourceBecameAvailable?.Invoke(month);
        };
        data.AwardsManager.OnShowChallengesAwardsRetry += () =>
        {
            if (_resourceManager.Data.Content is null or [])
                _resourceManager.DownloadContent();
        };
        IsInitialized = true;
    }

    public float GetProgressForDay(DateTime day) => IsInitialized ? _dataController.GetProgressForDay(day) : 0;

    public int GetAvailableDays() => IsInitialized ? _dataController.GetAvailableDays() : 0;

    public int GetCompletedDaysForMonth(DateTime month) =>
        IsInitialized ? _dataController.GetCompletedDaysForMonth(month) : 0;

    public List<DateTime> GetCompletedMonthsDates() => IsInitialized ? _dataController.GetCompletedMonthsDates() : [];

    public Dictionary<DateTime, int> GetAllAvailableMonthsDates() =>
        IsInitialized ? _dataController.GetAllMonthProgress() : [];

    /// <summary>Returns whether the player can still finish a day of the current month today.</summary>
    public bool IsAvailableDaysInCurrentMonth() =>
        IsInitialized
        && Enumerable
            .Range(1, _today.Day)
            .Any(day => !Constants.IsDone(_dataController.GetProgressForMonth(_today)[day]));

    public string GetResourceString(DateTime date, string assetName) =>
        IsInitialized ? _resourceManager.GetResourceString(date, assetName) ?? "" : "";

    public byte[]? GetResourceBytes(DateTime date, string assetName) =>
        IsInitialized ? _resourceManager.GetResourceBytes(date, assetName) : null;

    public void ForceUpdateContentForMonth(DateTime month)
    {
        if (IsInitialized)
            _resourceManager.ForceUpdateContentForMonth(month);
    }

    public void SetCommonDailyChallengeDataAfterMigration(DailyChallengeCommonData data) =>
        _dataController.SetCommonDailyChallengeDataAfterMigration(data);

    /// <summary>
    /// Deletes all packs, so that they are downloaded again. Only possible before <see cref="Initialize"/>, because a
    /// running calendar uses its packs.
    /// </summary>
    public static void ClearCacheManagerData(IDataProvider dataProvider) =>
        DailyChallengeCacheManager.RemoveAllCache(dataProvider);

    /// <summary>
    /// Resets the player's progress after his data was deleted. The packs stay on the disk, and their list is saved
    /// again, because it was deleted with his settings.
    /// </summary>
    public void ResetAfterDataRemoval()
    {
        _dataController.Clear();
        _cacheManager.SaveData();
    }

    /// <summary>Keeps the screen from rotating during an animation.</summary>
    public void DisableAutorotation()
    {
        if (_data.EnabledAutorotation)
            World.Screen.RotationAllowed = false;
    }

    public void EnableAutorotation()
    {
        if (_data.EnabledAutorotation)
            World.Screen.RotationAllowed = true;
    }

    void IFrameHook.OnFrame()
    {
        if (!IsInitialized || DailyChallengeTimeManager.Today == _today)
            return;
        _today = DailyChallengeTimeManager.Today;
        World.Log.Notify(OnDateChanged, static listener => listener());
    }

    private void ListenToApp()
    {
        var app = AppStateSender;
        _dataController.CompletedMonth += app.OnCompletedMonth;
        _dataController.ProgressChanged += change =>
            app.OnMonthProgressChanged(
                change.Date,
                change.Month.IsCompletedMonth ? change.Month.Count : change.Month.CompletedDays
            );
        app.LevelStarted += (date, _, _) => _dataController.StartDay(date);
        app.LevelStarted += (date, progress, source) =>
            DailyChallengeAnalytics.DailyChallengeCalendarPlay(
                date,
                progress,
                source,
                GetCompletedDaysForMonth(date),
                app.UserLevel,
                app.LevelId
            );
        app.LevelProgressChanged += _dataController.UpdateProgressForDay;
        app.LevelComplete += _dataController.UpdateProgressForDay;
        app.CloseDailyUI += _data.WindowsManager.CloseAll;
    }
}
