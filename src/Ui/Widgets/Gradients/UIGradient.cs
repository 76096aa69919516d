using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Tints the image beside it from one colour to another. At 0 degrees the first colour is at the top, at 90 degrees at the
/// right; in between, the colours reach their ends before the corners.
/// </summary>
public sealed class UIGradient : Component, ISizeHook
{
    [Authored] public Color Color1 { get; set; } = Color.White;
    [Authored] public Color Color2 { get; set; } = Color.White;
    [Authored] public float Angle { get; set; }

    /// <summary>Measures the angle in a square that is then stretched, instead of on the screen.</summary>
    [Authored] public bool IgnoreRatio { get; set; } = true;

    protected override void OnActivated() => ManualUpdate();

    void ISizeHook.OnSizeChanged() => ManualUpdate();

    /// <summary>To be called after a colour was changed.</summary>
    public void ManualUpdate()
    {
        var rect = Box.Rect;
        if (rect.Width <= 0 || rect.Height <= 0) return;
        var dir = UIGradientUtils.RotationDir(Angle);
        if (!IgnoreRatio) dir = UIGradientUtils.CompensateAspectRatio(rect, dir);

        // The blend grows by 1 over a length of its own, which the gradient, which runs from corner to corner, must keep.
        var gradient = Node.Get<Gradient>() ?? Node.Add<Gradient>();
        gradient.Angle = MathF.Atan2(dir.X / rect.Height, dir.Y / rect.Width) * 180 / MathF.PI;
        var margin = (1 - 1 / MathF.Max(MathF.Abs(dir.X) + MathF.Abs(dir.Y), 1)) / 2;
        gradient.Stops = [new(margin, Color2), new(1 - margin, Color1)];
    }
}
