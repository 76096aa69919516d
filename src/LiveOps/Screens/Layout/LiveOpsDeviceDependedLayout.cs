/*
 * Adapts boxes to the device and orientation, in two independent ways.
 * LiveOpsDeviceDependedRectTransform compares the screen's orientation in each frame and sets size
 * and position directly. Components derived from LiveOpsDeviceSettingDependedBase instead listen
 * to the windows manager, and LiveOpsDeviceDependedLayoutElement uses this to write size hints.
 * Both take the first matching entry of their list, so special entries must stand before general
 * ones, and without a match they change nothing.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>A value that is used only if <see cref="Control"/> is true.</summary>
public struct ControlPair
{
    /// <summary>
    /// A separate switch lets 0 and negative numbers be real values, for example for a position.
    /// </summary>
    [Authored]
    public bool Control;

    [Authored]
    public float Value;
}

/// <summary>
/// Sets the size and position of a box by device and orientation. The first matching entry is used. Values without <see
/// cref="ControlPair.Control"/> do not change.
/// </summary>
[PackSafe]
public sealed class LiveOpsDeviceDependedRectTransform : Component, IFrameHook
{
    public sealed class RectTransformSettings
    {
        [Authored]
        public ScreenUtils.TypeOfMobileDevice DeviceType = ScreenUtils.TypeOfMobileDevice.All;

        [Authored]
        public KivoScreenOrientation ScreenOrientations = KivoScreenOrientation.Everything;

        [Authored]
        public ControlPair Width;

        [Authored]
        public ControlPair Height;

        [Authored]
        public ControlPair AnchoredX;

        [Authored]
        public ControlPair AnchoredY;
    }

    [Authored]
    private List<RectTransformSettings> _settings = [];
    /// <summary>
    /// The orientation that was last applied. OnFrame compares it with the current one.
    /// </summary>
    private KivoScreenOrientation _orientation;

    private static KivoScreenOrientation Now =>
        ScreenUtils.IsLandscape ? KivoScreenOrientation.Landscape : KivoScreenOrientation.Portrait;

    protected override void OnActivated() => ApplySettings();

    void IFrameHook.OnFrame()
    {
        if (_orientation != Now)
            ApplySettings();
    }

    private void ApplySettings()
    {
        // Stored before the search, so that a missing entry does not cause a new search in every
        // frame.
        _orientation = Now;
        if (
            _settings.Find(entry =>
                entry.DeviceType.HasFlag(ScreenUtils.DeviceType) && entry.ScreenOrientations.HasFlag(_orientation)
            )
            is not { } settings
        )
            return;
        if (settings.Width.Control)
            Box.SetSize(Axis.Horizontal, settings.Width.Value);
        if (settings.Height.Control)
            Box.SetSize(Axis.Vertical, settings.Height.Value);
        if (settings.AnchoredX.Control)
            Box.SetAnchoredPositionX(settings.AnchoredX.Value);
        if (settings.AnchoredY.Control)
            Box.SetAnchoredPositionY(settings.AnchoredY.Value);
    }
}

/// <summary>Base class of components that depend on the device and on the orientation of the events' windows.</summary>
public abstract class LiveOpsDeviceSettingDependedBase : Component
{
    /// <summary>
    /// Looked up at the first activation and then kept, so that the listener is removed from the
    /// same object it was added to. If there is none yet, the next activation tries again.
    /// </summary>
    private IWindowsManager? _manager;

    /// <summary>
    /// Runs at each activation and each change of orientation, so it must give the same result when
    /// repeated.
    /// </summary>
    public abstract void Apply(KivoScreenOrientation orientation, bool isTablet);

    protected override void OnActivated()
    {
        _manager ??= LiveOpsContext.GetInstance<IWindowsManager>();
        if (_manager is null)
            return;
        _manager.OrientationChanged += OnOrientationChanged;
        // The event only tells of later changes, so the current orientation is applied by hand.
        OnOrientationChanged(_manager.Orientation);
    }

    protected override void OnDeactivated()
    {
        if (_manager is not null)
            _manager.OrientationChanged -= OnOrientationChanged;
    }

    private void OnOrientationChanged(KivoScreenOrientation orientation) => Apply(orientation, _manager!.IsTablet());
}

/// <summary>Sets the size hints of a box by device and orientation.</summary>
[PackSafe]
public sealed class LiveOpsDeviceDependedLayoutElement : LiveOpsDeviceSettingDependedBase
{
    public sealed class DeviceSetting
    {
        [Authored]
        public KivoScreenOrientation Orientation = KivoScreenOrientation.Everything;

        /// <summary>
        /// Must equal the device exactly, while Orientation may cover several values. An entry left
        /// at false is therefore never used on a tablet.
        /// </summary>
        [Authored]
        public bool IsTablet;

        [Authored]
        public LiveOpsLayoutElementSetting Setting = new();
    }

    [Authored]
    private SizeHint? _layoutElement;

    [Authored]
    private DeviceSetting[] _settings = [];

    public override void Apply(KivoScreenOrientation orientation, bool isTablet)
    {
        // One shared orientation flag is enough for a match.
        var setting = Array.Find(_settings, setting =>
            (setting.Orientation & orientation) != 0 && setting.IsTablet == isTablet
        );
        // Without an assigned hint, the one on the same node is used and remembered. If that is
        // missing too, nothing happens.
        if (setting is not null && (_layoutElement ??= Node.Get<SizeHint>()) is { } element)
            setting.Setting.Apply(element);
    }
}

/// <summary>Size hints for a box. -1 means that there is no hint.</summary>
public sealed class LiveOpsLayoutElementSetting
{
    [Authored]
    public float MinWidth = -1;

    [Authored]
    public float MinHeight = -1;

    [Authored]
    public float PreferredWidth = -1;

    [Authored]
    public float PreferredHeight = -1;

    [Authored]
    public float FlexibleWidth = -1;

    [Authored]
    public float FlexibleHeight = -1;

    [Authored]
    public int LayoutPriority = 1;

    /// <summary>
    /// Overwrites all hints, even with -1, so values from the entry applied before do not remain.
    /// </summary>
    public void Apply(SizeHint element)
    {
        element.MinWidth = MinWidth;
        element.MinHeight = MinHeight;
        element.PreferredWidth = PreferredWidth;
        element.PreferredHeight = PreferredHeight;
        element.FlexibleWidth = FlexibleWidth;
        element.FlexibleHeight = FlexibleHeight;
        element.Rank = LayoutPriority;
        // A positive preferred size also resizes the box at once. With a width of 200 and a height
        // of -1, the box becomes 200 wide and keeps its height.
        if (PreferredWidth > 0)
            element.Box.SetSize(Axis.Horizontal, PreferredWidth);
        if (PreferredHeight > 0)
            element.Box.SetSize(Axis.Vertical, PreferredHeight);
    }
}
