using System.Numerics;
using KivoChess.Core;

namespace KivoChess.Native;

public enum RateDialogState { shown = 0, closed = 1, rated = 2, canceled = 3 }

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

/// <summary>What the native side knows of the device, and does with it.</summary>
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

    /// <summary>-1 when there was none; so are the next two.</summary>
    long SecondsFromLastAnr();
    long SecondsFromLastFreezing();
    long SecondsFromLastCrash();

    /// <summary>The most wanted first.</summary>
    IReadOnlyList<Language> GetDevicePreferredLanguages();

    /// <summary>The answer comes as <see cref="RequestForNotificationsResult"/>.</summary>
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
