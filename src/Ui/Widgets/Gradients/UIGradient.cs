using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Tints the image on the same node with a gradient of two colours. At 0 degrees the first colour is at the top, at 90
/// degrees on the right. At angles in between, the gradient ends before the corners.
/// </summary>
[PackSafe]
public sealed class UIGradient : Component, ISizeHook
{
    private Gradient? _gradient;

    [Authored]
    public Color Color1
    {
        get;
        set => Set(ref field, value);
    } = Color.White;

    [Authored]
    public Color Color2
    {
        get;
        set => Set(ref field, value);
    } = Color.White;

    [Authored]
    public float Angle
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>
    /// Whether the gradient is stretched with the box, which also changes its angle. Otherwise the angle is the one on
    /// the screen.
    /// </summary>
    [Authored]
    public bool IgnoreRatio
    {
        get;
        set => Set(ref field, value);
    } = true;

    protected override void OnActivated() => ManualUpdate();

    protected override void OnDeactivated()
    {
        if (_gradient.IsAlive())
            _gradient.Enabled = false;
    }

    void ISizeHook.OnSizeChanged() => ManualUpdate();

    /// <summary>Updates the gradient. Called automatically after every change.</summary>
    public void ManualUpdate()
    {
        var rect = Box.Rect;
        if (!On || rect.Width <= 0 || rect.Height <= 0)
            return;
        var dir = UIGradientUtils.RotationDir(Angle);
        if (!IgnoreRatio)
            dir = UIGradientUtils.CompensateAspectRatio(rect, dir);

        // The engine's gradient runs from corner to corner. This one can be shorter, so it gets a margin at both ends.
        _gradient ??= Node.Get<Gradient>() ?? Node.Add<Gradient>();
        _gradient.Enabled = true;
        _gradient.Angle = MathF.Atan2(dir.X / rect.Height, dir.Y / rect.Width) * 180 / MathF.PI;
        var margin = (1 - 1 / MathF.Max(MathF.Abs(dir.X) + MathF.Abs(dir.Y), 1)) / 2;
        _gradient.Stops = [new(margin, Color2), new(1 - margin, Color1)];
    }

    private void Set<T>(ref T field, T value)
        where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        if (On)
            ManualUpdate();
    }
}
