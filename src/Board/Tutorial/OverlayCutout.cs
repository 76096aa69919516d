using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// Darkens the screen except for holes over important parts. The dark parts ignore touches. The board still receives
/// them, because the tutorial checks touches on the board itself.
/// </summary>
public sealed class OverlayCutout : Component
{
    /// <summary>
    /// Sorting order of a control under a hole, which can be clicked: just above the invisible layer with which the
    /// game screen blocks touches.
    /// </summary>
    private static readonly DrawOrder _touchableOrder = new(0);
    private static readonly DrawOrder _aboveOverlayOrder = new(DrawLayer.UI, 3);

    [Authored]
    private Group _overlay = null!;

    [Authored]
    private Node _cutoutsHolder = null!;

    [Authored]
    private Node _cutoutsOverlayHolder = null!;

    [Authored]
    private Image _cutoutTemplate = null!;

    [Authored]
    private Image _dimSquareTemplate = null!;

    private readonly List<OverlayCutoutInstance> _cutouts = [];
    private readonly List<OverlayCutoutInstance> _cutoutOverlays = [];
    private Tween? _sequence;

    /// <summary>
    /// A highlighted part of the screen, which stays highlighted until it is disposed. Further calls of <see
    /// cref="Dispose"/> have no effect.
    /// </summary>
    public sealed class OverlayCutoutInstance(Image? image, Canvas? canvas, Action<OverlayCutoutInstance> dispose)
        : IDisposable
    {
        public void Dispose()
        {
            dispose(this);
            if (image.IsAlive())
                image.Node.Destroy();
            if (canvas.IsAlive())
                canvas.Destroy();
        }
    }

    /// <summary>Makes a hole for each of the squares.</summary>
    public IDisposable ShowCutoutAtTiles(params IEnumerable<ChessSquare> tiles)
    {
        var holes = new CompositeDisposable();
        foreach (var tile in tiles)
        {
            var hole = Copy(_cutoutTemplate, _cutoutsHolder);
            hole.Node.Get<LessonPlace>()!.Follow(tile);
            holes.Add(Register(_cutouts, hole, null));
        }
        return holes;
    }

    /// <summary>
    /// Darkens one square that a hole would make bright. Pieces that are drawn above the overlay stay bright.
    /// </summary>
    public IDisposable ShowCutoutOverlayAtTile(ChessSquare tile)
    {
        var square = Copy(_dimSquareTemplate, _cutoutsOverlayHolder);
        square.Node.Get<LessonPlace>()!.Follow(tile);
        return Register(_cutoutOverlays, square, null);
    }

    /// <summary>Makes a hole over a control of the game screen, which can be clicked through it.</summary>
    public IDisposable ShowCutoutOnRect(Box target, float radius)
    {
        var hole = Copy(_cutoutTemplate, _cutoutsHolder);
        hole.Radius = radius;
        hole.Node.Get<LessonPlace>()!.Follow(target);
        return Register(_cutouts, hole, Lift(target, _touchableOrder));
    }

    /// <summary>Draws a control above the overlay, where it can be clicked.</summary>
    public IDisposable ShowCanvasCutoutOnRect(Box target) =>
        Register(_cutouts, null, Lift(target.Get<OverlayCanvasTarget>()?.Target ?? target, _aboveOverlayOrder));

    /// <summary>Fades the overlay in, unless it is already visible.</summary>
    public void ShowAnimated()
    {
        _sequence?.Finish();
        if (Node.Active)
            return;
        Node.Active = true;
        _sequence = Fade(1).From(0f);
    }

    public void HideAnimated(Action? onComplete = null)
    {
        _sequence?.Finish();
        _sequence = Fade(0)
            .OnDone(() =>
            {
                Hide();
                onComplete?.Invoke();
            });
    }

    public void Show()
    {
        _sequence?.Finish();
        _overlay.Opacity = 1;
        Node.Active = true;
    }

    public void Hide() => Node.Active = false;

    /// <summary>Removes all holes.</summary>
    public void FillScreen()
    {
        while (_cutouts.Count > 0)
            _cutouts[^1].Dispose();
        while (_cutoutOverlays.Count > 0)
            _cutoutOverlays[^1].Dispose();
        Show();
    }

    private Tween Fade(float opacity) =>
        _overlay.FadeTo(opacity, TutorialConstants.BackFadeDuration).Ease(AnimationConstants.DefaultCurve);

    private static Image Copy(Image template, Node holder)
    {
        var copy = template.Copy(holder);
        copy.Node.Active = true;
        return copy;
    }

    private static Canvas Lift(Box target, DrawOrder order)
    {
        var canvas = target.Add<Canvas>();
        canvas.Order = order;
        return canvas;
    }

    private static OverlayCutoutInstance Register(List<OverlayCutoutInstance> list, Image? image, Canvas? canvas)
    {
        var kept = new OverlayCutoutInstance(image, canvas, gone => list.Remove(gone));
        list.Add(kept);
        return kept;
    }
}
