using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Gives the canvas beside it the size in units that the device's own scale asks for, so that a finger's width is the same
/// everywhere. The windows manager calls it again when the device is turned.
/// </summary>
public sealed class CanvasScalerUtil : Component
{
    protected override void OnCreated() => ApplyReferenceResolution();

    public void ApplyReferenceResolution()
    {
        if (NativeDevice.Scale is var scale and not 0 && Node.Get<Canvas>() is { } canvas) canvas.Units = World.Screen.DevicePixels / scale;
    }
}
