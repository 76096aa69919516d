using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Moves its own box by an offset that depends on the device, and leaves the size to the box's content.</summary>
[PackSafe]
public sealed class DeviceSpecificOffset : DeviceSpecificComponent
{
    [Authored] private DeviceSpecificVector2 _value = new();

    protected override void OnAwake() => Apply();
    protected override void OnOrientationChanged(KivoScreenOrientation orientation) => Apply();

    private void Apply() => Box.Offset = _value.Value;
}
