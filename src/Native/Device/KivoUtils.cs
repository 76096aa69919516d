using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>Forwards everything to the implementation for this platform.</summary>
public class KivoUtils : IKivoUtils
{
    public const string Tag = "[utils]";

    private IKivoUtils? _implementation;

    public KivoUtils() => WrapperContext.Bind(typeof(IKivoUtils), this);

    public bool IsInitialized => _implementation is { IsInitialized: true };
    public bool IsStatusBarShowLastInvoke => Target.IsStatusBarShowLastInvoke;

    /// <summary>Style of the status bar. Setting the default style has no effect.</summary>
    public StatusBarStyle StatusBar
    {
        get => Target.StatusBar;
        set
        {
            if (value != StatusBarStyle.Default)
                Target.StatusBar = value;
        }
    }

    public event EInitializedDelegate? Initialized;
    public event Action<RateDialogState>? RateDialogStateChanged;
    public event Action<bool>? RequestForNotificationsResult;
    public event Action<string>? AdidUpdated;

    private IKivoUtils Target => _implementation ?? throw new ENotInitializedException(GetType());
    private static Log Log => World.Current.Log;

    public virtual void Initialize()
    {
        if (IsInitialized)
            return;
        _implementation = CreateImplementation();
        _implementation.RateDialogStateChanged += state =>
            Log.Notify(RateDialogStateChanged, listener => listener(state));
        _implementation.RequestForNotificationsResult += isGranted =>
            Log.Notify(RequestForNotificationsResult, listener => listener(isGranted));
        _implementation.AdidUpdated += id => Log.Notify(AdidUpdated, listener => listener(id));
        _implementation.Initialized += OnInitialized;
        _implementation.Initialize();
    }

    protected virtual IKivoUtils CreateImplementation() => new KivoUtilsAndroid();

    public bool ShowRateDialog(int delayMilliseconds) => Target.ShowRateDialog(delayMilliseconds);

    public void ShowStatusBar() => Target.ShowStatusBar();

    public void HideStatusBar() => Target.HideStatusBar();

    public void SetActiveScreenToModule(string screenId, bool toLowerCase) =>
        Target.SetActiveScreenToModule(screenId, toLowerCase);

    public bool IsHapticSupported() => Target.IsHapticSupported();

    public void Haptic(HapticType hType) => Target.Haptic(hType);

    public long SecondsFromLastAnr() => Target.SecondsFromLastAnr();

    public long SecondsFromLastFreezing() => Target.SecondsFromLastFreezing();

    public long SecondsFromLastCrash() => Target.SecondsFromLastCrash();

    public IReadOnlyList<Language> GetDevicePreferredLanguages() => Target.GetDevicePreferredLanguages();

    public void RequestPermissionForNotifications() => Target.RequestPermissionForNotifications();

    public void RegisterForRemoteNotifications() => Target.RegisterForRemoteNotifications();

    public (int Width, int Height) GetScreenSizePoints() => Target.GetScreenSizePoints();

    public void ShareImage(string imagePath, Vector2 topLeftViewportOffset, Vector2 viewportSize) =>
        Target.ShareImage(imagePath, topLeftViewportOffset, viewportSize);

    public long GetAvailableDiskMemoryBytes() => Target.GetAvailableDiskMemoryBytes();

    public long GetAvailableDiskCapacityBytes() => Target.GetAvailableDiskCapacityBytes();

    public bool IsStreamMute(int streamType) => Target.IsStreamMute(streamType);

    public int GetStreamVolume(int streamType) => Target.GetStreamVolume(streamType);

    public string GetAdjustDeeplink() => Target.GetAdjustDeeplink();

    public string GetAdjustId() => Target.GetAdjustId();

    private void OnInitialized(IEInitialize implementation)
    {
        implementation.Initialized -= OnInitialized;
        Log.Notify(Initialized, listener => listener(this));
    }
}
