using System.Globalization;
using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using static KivoChess.Native.AndroidModule;

namespace KivoChess.Native;

/// <summary>
/// Haptics, sharing, remote notifications and attribution are not supported on this platform, and do nothing.
/// </summary>
public sealed class KivoUtilsAndroid : IKivoUtils
{
    private StatusBarStyle _statusBarStyle;

    public bool IsInitialized { get; private set; }
    public bool IsStatusBarShowLastInvoke { get; private set; }

    public StatusBarStyle StatusBar
    {
        get => _statusBarStyle;
        set
        {
            _statusBarStyle = value;
            if (value != StatusBarStyle.Default)
                Call(AndroidModule.KivoUtils, "SetStatusBarStyle", value == StatusBarStyle.Light);
        }
    }

    public event EInitializedDelegate? Initialized;
    public event Action<RateDialogState>? RateDialogStateChanged;
    public event Action<bool>? RequestForNotificationsResult;
    public event Action<string>? AdidUpdated
    {
        add { }
        remove { }
    }

    public void Initialize()
    {
        if (IsInitialized)
            return;
        KivoDispatcher.RegisterListener(OnNativeMessage);
        Call(Rate, "RateInit");
        IsInitialized = true;
        Initialized?.Invoke(this);
    }

    public bool ShowRateDialog(int delayMilliseconds) =>
        CallWithResult<bool>(
            Rate,
            "RateDialogShow",
            string.Create(CultureInfo.InvariantCulture, $$"""{"show_delay_ms":{{delayMilliseconds}}}""")
        );

    public void ShowStatusBar()
    {
        Call(EnginePlugin, "ShowStatusBar");
        IsStatusBarShowLastInvoke = true;
        StatusBar = _statusBarStyle;
    }

    public void HideStatusBar()
    {
        Call(EnginePlugin, "HideStatusBar");
        IsStatusBarShowLastInvoke = false;
    }

    public void SetActiveScreenToModule(string screenId, bool toLowerCase) =>
        Call(AndroidModule.Ads, "SetAppScreen", toLowerCase ? screenId.ToLowerInvariant() : screenId);

    public bool IsHapticSupported() => false;

    public void Haptic(HapticType hType) { }

    public long SecondsFromLastAnr() => CallWithResult<long>(AndroidModule.Ads, "GetLastAnrTimeInterval");

    public long SecondsFromLastFreezing() => -1;

    public long SecondsFromLastCrash() => CallWithResult<long>(AndroidModule.Ads, "GetLastCrashTimeInterval");

    public IReadOnlyList<Language> GetDevicePreferredLanguages() => NativeDevice.PreferredLanguages;

    public void RequestPermissionForNotifications() => Call(AndroidModule.KivoUtils, "RequestNotificationPermission");

    public void RegisterForRemoteNotifications() { }

    public (int Width, int Height) GetScreenSizePoints() =>
        ((int)World.Current.Screen.Pixels.X, (int)World.Current.Screen.Pixels.Y);

    public void ShareImage(string imagePath, Vector2 topLeftViewportOffset, Vector2 viewportSize) { }

    /// <summary>Returns the free space, which counts as unlimited if it is unknown.</summary>
    public long GetAvailableDiskMemoryBytes() =>
        CallWithResult<long?>(Stability, "GetAvailableDiskMemoryBytes") ?? long.MaxValue;

    public long GetAvailableDiskCapacityBytes() => GetAvailableDiskMemoryBytes();

    public bool IsStreamMute(int streamType) => CallWithResult<bool>(EnginePlugin, "isStreamMute", streamType);

    public int GetStreamVolume(int streamType) => CallWithResult<int>(EnginePlugin, "getStreamVolume", streamType);

    public string GetAdjustDeeplink() => "";

    public string GetAdjustId() => "";

    private void OnNativeMessage(string message, string data)
    {
        switch (message)
        {
            case "ERDialogStateChanged" when NativeMessage.TryGetState(data, out RateDialogState state):
                RateDialogStateChanged?.Invoke(state);
                break;
            case "EPermissionRequestResult"
                when NativeMessage.GetText(data, "permission") == "android.permission.POST_NOTIFICATIONS":
                RequestForNotificationsResult?.Invoke(NativeMessage.GetBool(data, "result"));
                break;
        }
    }

    private static void Call(AndroidModule module, string method, params object?[] arguments) =>
        AndroidInvoker.CallStatic(module, method, KivoUtils.Tag, arguments);

    private static T CallWithResult<T>(AndroidModule module, string method, params object?[] arguments) =>
        AndroidInvoker.CallStatic<T>(module, method, KivoUtils.Tag, arguments);
}
