using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>A ring that shows how far a level was played, with a dot at each end of the arc. It closes only for a level that is done.</summary>
[PackSafe]
public sealed class LiveOpsRadialProgressBar : Component
{
    private const float VisualProgressLimit = 0.975f, Done = 0.0001f;

    [Authored] private Image? _background;
    [Authored] private Image _loadingBar = null!;

    /// <summary>Both turn about the middle of the ring; at 0 degrees they stand at its top.</summary>
    [Authored] private Box? _dotStatic, _dotDynamic;

    private bool _isClockwise = true;
    private float _startAngle;

    public void Setup()
    {
        _isClockwise = _loadingBar.Clockwise;
        _startAngle = _loadingBar.Origin switch { Edge.Bottom => 180, Edge.Right => 270, Edge.Left => 90, _ => 0 };
        foreach (var dot in (Box?[])[_dotStatic, _dotDynamic]) dot?.Turn = _startAngle;
    }

    /// <summary>From 0 to 1.</summary>
    public void SetProgress(float progress)
    {
        if (MathF.Abs(progress - 1) > Done) progress = MathF.Min(progress, VisualProgressLimit);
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
        foreach (var dot in (Box?[])[_dotStatic, _dotDynamic]) dot?.Get<Image>()?.Color = color;
    }

    public void SetActive(bool isActive) => Node.Active = isActive;
}
