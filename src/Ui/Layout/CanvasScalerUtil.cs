using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Sets the size of its canvas in units, so that a finger covers the same number of units on every device. The windows
/// manager also calls this after a change of orientation.
/// </summary>
public sealed class CanvasScalerUtil : Component
{
    protected override void OnCreated() => ApplyReferenceResolution();

    public void ApplyReferenceResolution()
    {
        if (NativeDevice.Scale is var scale and not 0 && Node.Get<Canvas>() is { } canvas)
            canvas.ReferenceSize = World.Screen.PixelsWithoutMargin / scale;
    }
}
