using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// A ring that shows the progress in a level, with a dot at each end. The ring closes only when the level is done.
/// </summary>
[PackSafe]
public sealed class LiveOpsRadialProgressBar : Component
{
    private const float VisualProgressLimit = 0.975f;
    private const float Done = 0.0001f;

    [Authored]
    private Image? _background;

    [Authored]
    private Image _loadingBar = null!;

    /// <summary>The dot at the beginning of the progress, at the top of the ring.</summary>
    [Authored]
    private Box? _dotStatic;

    /// <summary>
    /// The dot at the end of the progress. It rotates around the middle of the ring, and is at its top at 0 degrees.
    /// </summary>
    [Authored]
    private Box? _dotDynamic;

    private bool _isClockwise = true;
    private float _startAngle;

    public void Setup()
    {
        _isClockwise = _loadingBar.Clockwise;
        _startAngle = _loadingBar.FillOrigin switch
        {
            Edge.Bottom => 180,
            Edge.Right => 270,
            Edge.Left => 90,
            _ => 0,
        };
        foreach (var dot in (Box?[])[_dotStatic, _dotDynamic])
            dot?.Turn = _startAngle;
    }

    /// <summary>Sets the progress, from 0 to 1.</summary>
    public void SetProgress(float progress)
    {
        if (MathF.Abs(progress - 1) > Done)
            progress = MathF.Min(progress, VisualProgressLimit);
        _loadingBar.Fill = progress;
        _dotDynamic?.Turn = GetAngle(progress);
    }

    public float GetAngle(float progress) => _startAngle + (_isClockwise ? -360 : 360) * progress;

    public void SetColor(Color color, bool isFront)
    {
        if (!isFront)
        {
            _background?.Color = color;
            return;
        }
        _loadingBar.Color = color;
        foreach (var dot in (Box?[])[_dotStatic, _dotDynamic])
            dot?.Get<Image>()?.Color = color;
    }

    public void SetActive(bool isActive) => Node.Active = isActive;
}
