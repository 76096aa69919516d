using System.Numerics;
using KivoChess.Core;

namespace KivoChess.Native;

public enum RateDialogState
{
    shown = 0,
    closed = 1,
    rated = 2,
    canceled = 3,
}

public enum HapticType
{
    Notification_Success = 1,
    Notification_Warning = 2,
    Notification_Failure = 3,
    Impact_Light = 4,
    Impact_Medium = 5,
    Impact_Heavy = 6,
    Selection = 7,
}

/// <summary>Information on the device, and functions that only the native side has.</summary>
public interface IKivoUtils : IEInitialize
{
    bool IsStatusBarShowLastInvoke { get; }
    StatusBarStyle StatusBar { get; set; }

    event Action<RateDialogState>? RateDialogStateChanged;
    event Action<bool>? RequestForNotificationsResult;
    event Action<string>? AdidUpdated;

    bool ShowRateDialog(int delayMilliseconds);
    void ShowStatusBar();
    void HideStatusBar();
    void SetActiveScreenToModule(string screenId, bool toLowerCase);

    bool IsHapticSupported();
    void Haptic(HapticType hType);

    /// <summary>
    /// Seconds since the game last stopped responding, or -1 if it never did. The next two methods also return -1 for
    /// "never".
    /// </summary>
    long SecondsFromLastAnr();
    long SecondsFromLastFreezing();
    long SecondsFromLastCrash();

    /// <summary>Returns the preferred languages, most preferred first.</summary>
    IReadOnlyList<Language> GetDevicePreferredLanguages();

    /// <summary>
    /// Asks the player for permission. <see cref="RequestForNotificationsResult"/> is raised with the answer.
    /// </summary>
    void RequestPermissionForNotifications();
    void RegisterForRemoteNotifications();
    (int Width, int Height) GetScreenSizePoints();
    void ShareImage(string imagePath, Vector2 topLeftViewportOffset, Vector2 viewportSize);
    long GetAvailableDiskMemoryBytes();
    long GetAvailableDiskCapacityBytes();
    bool IsStreamMute(int streamType);
    int GetStreamVolume(int streamType);
    string GetAdjustDeeplink();
    string GetAdjustId();
}
