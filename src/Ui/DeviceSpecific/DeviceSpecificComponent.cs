using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Hears when the game's windows are turned with the device.</summary>
public class DeviceSpecificComponent : Component
{
    private WindowsManager? _manager;

    protected override void OnCreated()
    {
        SetupWindowManager();
        if (_manager is not null) _manager.OrientationChanged += OnOrientationChanged;
        OnAwake();
    }

    protected override void OnDestroyed()
    {
        if (_manager is not null) _manager.OrientationChanged -= OnOrientationChanged;
    }

    protected virtual void OnAwake() { }
    protected virtual void SetupWindowManager() => _manager = ProjectContext.IsProjectContext ? ProjectContext.GetInstance<WindowsManager>() : null;
    protected virtual void OnOrientationChanged(KivoScreenOrientation orientation) { }
}

/// <summary>Lays its own box out as the device wants it, again after every turn.</summary>
[PackSafe]
public class DeviceSpecificRectTransformComponent : DeviceSpecificComponent
{
    [Authored] public DeviceSpecificRectTransform? Value;

    protected override void OnAwake() => Value?.Apply(Box);
    protected override void OnOrientationChanged(KivoScreenOrientation orientation) => Value?.Apply(Box);
}

/// <inheritdoc cref="DeviceSpecificRectTransformComponent"/>
[PackSafe]
public class DeviceSpecificLayoutElementComponent : DeviceSpecificComponent
{
    [Authored] public DeviceSpecificLayoutElementSettings? Value;

    protected override void OnAwake() => Apply();
    protected override void OnOrientationChanged(KivoScreenOrientation orientation) => Apply();

    private void Apply()
    {
        if (Node.Get<SizeHint>() is { } hint) Value?.Apply(hint);
    }
}

/// <inheritdoc cref="DeviceSpecificRectTransformComponent"/>
[PackSafe]
public class DeviceSpecificLayoutGroupComponent : DeviceSpecificComponent
{
    [Authored] public DeviceSpecificLayoutGroupSettings? Value;

    protected override void OnAwake() => Apply();
    protected override void OnOrientationChanged(KivoScreenOrientation orientation) => Apply();

    private void Apply()
    {
        if (Node.Get<Stack>() is { } stack) Value?.Apply(stack);
    }
}
