using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Base class of components that react when the orientation of the game's windows changes.</summary>
public class DeviceSpecificComponent : Component
{
    private WindowsManager? _manager;

    protected override void OnCreated()
    {
        SetupWindowManager();
        if (_manager is not null)
            _manager.OrientationChanged += OnOrientationChanged;
        OnAwake();
    }

    protected override void OnDestroyed()
    {
        if (_manager is not null)
            _manager.OrientationChanged -= OnOrientationChanged;
    }

    protected virtual void OnAwake() { }

    protected virtual void SetupWindowManager() =>
        _manager = ProjectContext.IsProjectContext ? ProjectContext.GetInstance<WindowsManager>() : null;

    protected virtual void OnOrientationChanged(KivoScreenOrientation orientation) { }
}

/// <summary>Applies a layout for the current device to its own box, also after each change of orientation.</summary>
[PackSafe]
public class DeviceSpecificRectTransformComponent : DeviceSpecificComponent
{
    [Authored]
    public DeviceSpecificRectTransform? Value;

    protected override void OnAwake() => Value?.Apply(Box);

    protected override void OnOrientationChanged(KivoScreenOrientation orientation) => Value?.Apply(Box);
}

/// <summary>Applies size hints for the current device to its own node, also after each change of orientation.</summary>
[PackSafe]
public class DeviceSpecificLayoutElementComponent : DeviceSpecificComponent
{
    [Authored]
    public DeviceSpecificLayoutElementSettings? Value;

    protected override void OnAwake() => Apply();

    protected override void OnOrientationChanged(KivoScreenOrientation orientation) => Apply();

    private void Apply()
    {
        if (Node.Get<SizeHint>() is { } hint)
            Value?.Apply(hint);
    }
}

/// <summary>
/// Applies stack settings for the current device to its own node, also after each change of orientation.
/// </summary>
[PackSafe]
public class DeviceSpecificLayoutGroupComponent : DeviceSpecificComponent
{
    [Authored]
    public DeviceSpecificLayoutGroupSettings? Value;

    protected override void OnAwake() => Apply();

    protected override void OnOrientationChanged(KivoScreenOrientation orientation) => Apply();

    private void Apply()
    {
        if (Node.Get<Stack>() is { } stack)
            Value?.Apply(stack);
    }
}
