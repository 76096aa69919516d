using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Tints the image beside it from one colour to another. At 0 degrees the first colour is at the top, at 90 degrees at the
/// right; in between, the colours reach their ends before the corners.
/// </summary>
public sealed class UIGradient : Component, ISizeHook
{
    private const float Shortest = 0.00001f;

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
        var (width, height) = (Box.Size.X, Box.Size.Y);
        if (width <= 0 || height <= 0) return;
        var (across, up) = MathF.SinCos(Angle * MathF.PI / 180);
        if (!IgnoreRatio)
        {
            up *= height / width;
            var length = MathF.Sqrt(up * up + across * across);
            (up, across) = length > Shortest ? (up / length, across / length) : (0, 0);
        }

        // The blend grows by 1 over a length of its own, which the gradient, which runs from corner to corner, must keep.
        var gradient = Node.Get<Gradient>() ?? Node.Add<Gradient>();
        gradient.Angle = MathF.Atan2(up / height, across / width) * 180 / MathF.PI;
        var margin = (1 - 1 / MathF.Max(MathF.Abs(up) + MathF.Abs(across), 1)) / 2;
        gradient.Stops = [new(margin, Color2), new(1 - margin, Color1)];
    }
}
