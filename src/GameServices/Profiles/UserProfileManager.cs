using System.Globalization;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.GameServices;

/// <summary>
/// Manages the player's settings, and which large features are offered. Every change is saved at once.
/// </summary>
public sealed class UserProfileManager
{
    private readonly SettingsStore _settings;
    private readonly IKivoAppInfo _appInfo;
    private readonly bool _isDcEnabled;
    private readonly bool _isLiveOpsEnabled;
    private readonly bool _isTournamentsEnabled;
    private UserProfileData _profile;

    public UserProfileManager(SettingsStore settings, IKivoAppInfo appInfo)
    {
        _settings = settings;
        _appInfo = appInfo;
        _profile = settings.GetValue(DataKeys.UserProfile, new UserProfileData());
        SetInstallDateAndVersion();
        _isDcEnabled = _profile.IsDcEnabled;
        _isLiveOpsEnabled = _profile.IsLiveOpsEnabled;
        _isTournamentsEnabled = _profile.IsTournamentsEnabled;
    }

    /// <summary>Saves which features this run offers. Called at every start, before the profile is read.</summary>
    public static void SaveOfferedFeatures(SettingsStore settings, GameFeatures offered)
    {
        var profile = settings.GetValue(DataKeys.UserProfile, new UserProfileData());
        if (
            (profile.IsDcEnabled, profile.IsLiveOpsEnabled, profile.IsTournamentsEnabled)
            == (offered.DailyChallenge, offered.LiveOps, offered.Tournaments)
        )
            return;
        profile.IsDcEnabled = offered.DailyChallenge;
        profile.IsLiveOpsEnabled = offered.LiveOps;
        profile.IsTournamentsEnabled = offered.Tournaments;
        settings.SetValue(DataKeys.UserProfile, profile);
    }

    public event Action<bool>? IsSoundChanged;
    public event Action<bool>? IsMusicChanged;
    public event Action<bool>? IsAutolockChanged;
    public event Action<bool>? IsVibrationChanged;
    public event Action<bool>? IsDcStateChanged;
    public event Action<bool>? IsLiveopsStateChanged;
    public event Action<bool>? IsTournamentsStateChanged;
    public event Action<bool>? IsANewMessageStateChanged;

    /// <summary>Raised when the player's data was deleted, and all settings have their default values again.</summary>
    public event Action? UserDataCleared;

    public bool IsSound
    {
        get => _profile.IsSound;
        set => Change(ref _profile.IsSound, value, IsSoundChanged);
    }
    public bool IsMusic
    {
        get => _profile.IsMusic;
        set => Change(ref _profile.IsMusic, value, IsMusicChanged);
    }

    /// <summary>Whether the screen may lock by itself during a game.</summary>
    public bool IsAutolock
    {
        get => _profile.IsAutolock;
        set => Change(ref _profile.IsAutolock, value, IsAutolockChanged);
    }
    public bool IsVibration
    {
        get => _profile.IsVibration;
        set => Change(ref _profile.IsVibration, value, IsVibrationChanged);
    }

    /// <summary>Whether the player has to confirm each move.</summary>
    public bool IsMoveConfirmActive
    {
        get => _profile.IsConfirmMoveActive;
        set
        {
            _profile.IsConfirmMoveActive = value;
            SaveData();
        }
    }

    /// <summary>Whether the button of the help desk was shown once.</summary>
    public bool IsShowNewMessageButton
    {
        get => _profile.IsShowNewMessageButton;
        set => Change(ref _profile.IsShowNewMessageButton, value, IsANewMessageStateChanged);
    }

    /// <summary>Whether analytics has a report that the player got free undos. The report is sent only once.</summary>
    public bool IsFreeUndoEventSent
    {
        get => _profile.IsFreeUndoEventSent;
        set => Change(ref _profile.IsFreeUndoEventSent, value || _profile.IsFreeUndoEventSent, null);
    }

    // A feature is initialized when the game starts, so a change has an effect only at the next start.

    /// <summary>Whether the daily challenge is offered.</summary>
    public bool IsDc
    {
        get => _isDcEnabled;
        set => Change(ref _profile.IsDcEnabled, value, IsDcStateChanged);
    }
    public bool IsLiveOps
    {
        get => _isLiveOpsEnabled;
        set => Change(ref _profile.IsLiveOpsEnabled, value, IsLiveopsStateChanged);
    }
    public bool IsTournaments
    {
        get => _isTournamentsEnabled;
        set => Change(ref _profile.IsTournamentsEnabled, value, IsTournamentsStateChanged);
    }

    /// <summary>Whether awards are offered. They are won in the other features.</summary>
    public bool IsAwards => _isDcEnabled || _isLiveOpsEnabled || _isTournamentsEnabled;

    public void SaveData() => _settings.SetValue(DataKeys.UserProfile, _profile);

    public void SaveAll() => _settings.ForceSave();

    /// <summary>
    /// Deletes the player's data: all settings of the game, and everything that was downloaded. Saved games stay.
    /// </summary>
    public void ClearAllUserData()
    {
        ClearDownloadedBundles();
        _settings.DeleteAll();

        // The settings need a new object, because the next change would otherwise save the old values again.
        var old = _profile;
        _profile = new();
        SetInstallDateAndVersion();
        RaiseIfChanged(old.IsSound, IsSound, IsSoundChanged);
        RaiseIfChanged(old.IsMusic, IsMusic, IsMusicChanged);
        RaiseIfChanged(old.IsAutolock, IsAutolock, IsAutolockChanged);
        RaiseIfChanged(old.IsVibration, IsVibration, IsVibrationChanged);
        RaiseIfChanged(old.IsShowNewMessageButton, IsShowNewMessageButton, IsANewMessageStateChanged);
        UserDataCleared?.Invoke();
    }

    private void Change(ref bool stored, bool value, Action<bool>? changed)
    {
        if (stored == value)
            return;
        stored = value;
        SaveData();
        changed?.Invoke(value);
    }

    private static void RaiseIfChanged(bool old, bool value, Action<bool>? changed)
    {
        if (old != value)
            changed?.Invoke(value);
    }

    private void SetInstallDateAndVersion()
    {
        _profile.InstallData ??= _appInfo.InstallDate.ToBinary().ToString(CultureInfo.InvariantCulture);
        _profile.InstallVersion ??= World.Current.Options.AppVersion;
    }

    private static void ClearDownloadedBundles()
    {
        var folder = Path.Combine(ApplicationUtils.OpsResources, KCDSContentProvider.Folder);
        try
        {
            if (Directory.Exists(folder))
                Directory.Delete(folder, recursive: true);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            World.Current.Log.Error(problem, folder);
        }
    }
}
