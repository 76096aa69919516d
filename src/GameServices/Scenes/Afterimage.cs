using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>
/// Covers the screen with a picture of its last frame while the screen changes. The picture then fades out.
/// </summary>
public sealed class Afterimage : Component
{
    [Authored]
    private Image _image = null!;

    /// <summary>
    /// Whether to hide the picture when the window gets another size, because the picture would be distorted.
    /// </summary>
    [Authored]
    private bool _endsOnResize;
    private Tween? _dissolveTween;

    public bool IsShown => Node.Active;

    public void Capture()
    {
        // The picture has as many pixels as the window, so that it is not scaled and nobody notices it.
        var size = World.HasWindow ? World.Window.SizeInPixels : World.Screen.Pixels;
        var seen = World.Renderer.TakePicture((int)size.X, (int)size.Y);
        Hide();
        _image.Picture = seen;
        _image.Color = Color.White;
        Node.Active = true;
    }

    public Tween Dissolve(float seconds)
    {
        var fade = _image.TakesTouches ? _image.Uncover(seconds) : _image.FadeTo(0, seconds);
        return _dissolveTween = fade.Ease(Eases.Linear).EndWith(this).OnDone(Hide);
    }

    public void Hide()
    {
        _dissolveTween?.Stop();
        Node.Active = false;
        _image.Picture?.Dispose();
        _image.Picture = null;
    }

    protected override void OnActivated() => World.Screen.Resized += OnResized;

    protected override void OnDeactivated() => World.Screen.Resized -= OnResized;

    /// <summary>
    /// Hides the picture, but does not stop a running <see cref="Dissolve"/>, because other code waits for its end.
    /// </summary>
    private void OnResized()
    {
        if (_endsOnResize)
            Node.Active = false;
    }

    protected override void OnDestroyed() => _image.Picture?.Dispose();
}
