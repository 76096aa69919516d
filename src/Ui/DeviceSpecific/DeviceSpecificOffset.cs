using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Sets the offset of its own box for the current device. The size of the box stays as it is.</summary>
[PackSafe]
public sealed class DeviceSpecificOffset : DeviceSpecificComponent
{
    [Authored]
    private DeviceSpecificVector2 _value = new();

    protected override void OnAwake() => Apply();

    protected override void OnOrientationChanged(KivoScreenOrientation orientation) => Apply();

    private void Apply() => Box.Offset = _value.Value;
}
