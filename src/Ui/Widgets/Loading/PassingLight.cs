using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Colours the picture or shape beside it, over which a light passes again and again: something will stand here soon. Lights that pass over
/// things in one column keep step, whenever each of them began.
/// </summary>
[PackSafe]
public sealed class PassingLight : ThemedComponent, IFrameHook
{
    /// <summary>Between the last light of a round and the first of the next.</summary>
    private const float Pause = 0.2f;

    [Authored] private string _key = "", _lightKey = "";

    /// <summary>From the middle of the box, in units.</summary>
    [Authored] private float _from = -88, _to = 88;
    [Authored] private float _duration = 1.2f;

    /// <summary>How wide the light is.</summary>
    [Authored] private float _width = 48;

    private Gradient _gradient = null!;

    /// <summary>In seconds; less than the pause between two rounds.</summary>
    [Authored] public float Delay { get; set; }

    /// <summary>Stopped, it leaves the plain colour.</summary>
    public bool IsPassing { get; set { field = value; UpdateLight(); } } = true;

    protected override void OnInitialize() => _gradient = Node.Get<Gradient>() ?? Node.Add<Gradient>();

    protected override void OnApply()
    {
        if (!ThemeManager.GetColorStatic(_key, out var color) || !ThemeManager.GetColorStatic(_lightKey, out var light)) return;
        var lit = Color.FromVector(Vector4.Lerp(color.ToVector(), light.WithAlpha(1).ToVector(), light.A));
        var reach = Math.Min(_width / 2 / Box.Size.X, 0.5f);
        _gradient.Angle = 0;
        _gradient.Stops = [new(0.5f - reach, color), new(0.5f, lit), new(0.5f + reach, color)];
        UpdateLight();
    }

    void IFrameHook.OnFrame()
    {
        if (IsPassing) UpdateLight();
    }

    private void UpdateLight()
    {
        if (_gradient is null) return;
        var time = (World.Clock.RealNow - Delay) % (_duration + Pause);
        _gradient.Shift = IsPassing && time >= 0 && time < _duration ? float.Lerp(_from, _to, (float)time / _duration) : _to * 2;
    }
}
