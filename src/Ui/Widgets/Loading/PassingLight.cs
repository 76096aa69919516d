using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Animates a light across the picture or shape on the same node, to show that content is being loaded. Lights in one
/// column move at the same time, even if they started at different times.
/// </summary>
[PackSafe]
public sealed class PassingLight : ThemedComponent, IFrameHook
{
    /// <summary>Seconds between the end of one movement and the start of the next.</summary>
    private const float Pause = 0.2f;

    [Authored]
    private string _key = "";

    [Authored]
    private string _lightKey = "";

    /// <summary>Start of the movement, in units from the middle of the box.</summary>
    [Authored]
    private float _from = -88;

    /// <summary>End of the movement, in units from the middle of the box.</summary>
    [Authored]
    private float _to = 88;

    [Authored]
    private float _duration = 1.2f;

    /// <summary>Width of the light, in units.</summary>
    [Authored]
    private float _width = 48;

    private Gradient _gradient = null!;

    /// <summary>Delay in seconds. It has to be shorter than the pause between two movements.</summary>
    [Authored]
    public float Delay { get; set; }

    /// <summary>Whether the light moves. If not, only the plain colour is visible.</summary>
    public bool IsPassing
    {
        get;
        set
        {
            field = value;
            UpdateLight();
        }
    } = true;

    protected override void OnInitialize() => _gradient = Node.Get<Gradient>() ?? Node.Add<Gradient>();

    protected override void OnApply()
    {
        if (!ThemeManager.GetColorStatic(_key, out var color) || !ThemeManager.GetColorStatic(_lightKey, out var light))
            return;
        var lit = Color.FromVector(Vector4.Lerp(color.ToVector(), light.WithAlpha(1).ToVector(), light.A));
        var reach = Math.Min(_width / 2 / Box.Size.X, 0.5f);
        _gradient.Angle = 0;
        _gradient.Stops = [new(0.5f - reach, color), new(0.5f, lit), new(0.5f + reach, color)];
        UpdateLight();
    }

    void IFrameHook.OnFrame()
    {
        if (IsPassing)
            UpdateLight();
    }

    private void UpdateLight()
    {
        if (_gradient is null)
            return;
        var time = (World.Clock.RealNow - Delay) % (_duration + Pause);
        _gradient.Shift =
            IsPassing && time >= 0 && time < _duration ? float.Lerp(_from, _to, (float)time / _duration) : _to * 2;
    }
}
