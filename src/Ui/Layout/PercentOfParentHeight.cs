/*
 * Converts a percentage of the parent's height into the vertical offset of the box. Calculate does
 * all the work and runs at the start, after the safe area borders were applied, after an
 * orientation change and when a property gets a different value. OnStarted subscribes to the two
 * events and OnDestroyed removes the same handlers.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Positions its box at a percentage of the parent's height, above the system bar at the bottom. In landscape the
/// percentage can be different.
/// </summary>
[PackSafe]
public sealed class PercentOfParentHeight : Component
{
    [Authored]
    private float _percent;

    [Authored]
    private SafeAreaBorders? _safeArea;

    [Authored]
    private bool _changeOnLandscape;

    [Authored]
    private float _percentOnLandscape;
    private IWindowsManager? _windowsManager;

    public float Percent
    {
        get => _percent;
        set => Set(ref _percent, value);
    }
    public float PercentOnLandscape
    {
        get => _percentOnLandscape;
        set => Set(ref _percentOnLandscape, value);
    }
    public bool ChangeOnLandscape
    {
        get => _changeOnLandscape;
        set => Set(ref _changeOnLandscape, value);
    }

    protected override void OnStarted()
    {
        if (_safeArea is not null)
            _safeArea.Applied += Calculate;
        _windowsManager = Node.GetAbove<IWindowsManager>();
        if (_windowsManager is not null)
            _windowsManager.OrientationChanged += OnOrientationChanged;
        // Comes after the lookup of the windows manager, because Calculate reads its orientation.
        Calculate();
    }

    protected override void OnDestroyed()
    {
        if (_safeArea is not null)
            _safeArea.Applied -= Calculate;
        if (_windowsManager is not null)
            _windowsManager.OrientationChanged -= OnOrientationChanged;
    }

    private void OnOrientationChanged(KivoScreenOrientation orientation) => Calculate();

    private void Calculate()
    {
        if (Node.Parent is not Box parent)
            return;
        // Without a windows manager the normal percentage applies, even if _changeOnLandscape is
        // set.
        var isTurned =
            _changeOnLandscape
            && _windowsManager is { } manager
            && (manager.Orientation & KivoScreenOrientation.Portrait) == 0;
        var height = parent.Size.Y;
        var y = (isTurned ? _percentOnLandscape : _percent) * height / 100;
        if (_safeArea is { IsApplied: true, Bottom: { } border })
            y += border.Size.Y;
        // The offset counts from the lower anchor, so the anchor's height is subtracted. With a
        // height of 800, 25 percent, a border of 40 and an anchor at 0.5, y is 240 and the offset
        // is 240 - 400 = -160.
        Box.Offset = Box.Offset with { Y = y - height * Box.Anchors.Min.Y };
    }

    private void Set<T>(ref T field, T value)
        where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        Calculate();
    }
}
