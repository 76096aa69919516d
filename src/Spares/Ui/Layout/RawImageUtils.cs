/*
 * Takes a picture of a part of the scene and puts it into an image. StartRender activates both
 * nodes and takes the picture, and StopRender deactivates both, either at once or after a delay.
 * The component owns the texture and disposes it when a new one is taken or the component is
 * destroyed.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Shows a still picture of another part of the scene. That part is active only while the picture is taken.
/// </summary>
public class RawImageUtils : Component
{
    private const int MinSide = 4;

    [Authored]
    private Image _rawImage = null!;

    [Authored]
    private Node _targetCameraRoot = null!;

    [Authored]
    private float _textureScaleFactor = 1;
    private Picture? _texture;

    public virtual void RenderOneFrame()
    {
        StartRender();
        StopRender();
    }

    public virtual void StartRender()
    {
        // Sizes are cut to whole pixels: a box of 100 x 7 with factor 0.5 gives 50 x 3, which is
        // below MinSide, so nothing changes.
        if (!Initialize())
            return;
        _rawImage.Node.Active = true;
        _targetCameraRoot.Active = true;
        var (width, height) = TextureSize;
        _texture?.Dispose();
        _rawImage.Picture = _texture = World.Renderer.TakePicture(_targetCameraRoot, width, height);
    }

    public virtual void StopRender()
    {
        _rawImage.Node.Active = false;
        _targetCameraRoot.Active = false;
    }

    /// <summary>Returns whether the image is large enough for a picture.</summary>
    public virtual bool Initialize() => _textureScaleFactor > 0 && TextureSize is (>= MinSide, >= MinSide);

    public void RenderForSeconds(float seconds, bool isRealTime)
    {
        StartRender();
        // Cancels the stop still pending from an earlier call. Otherwise, after calls for 5
        // seconds at 0 and at 3, the picture would vanish at 5 instead of 8.
        StopRoutines();
        Start(StopRenderAfter(isRealTime ? Wait.RealSeconds(seconds) : Wait.Seconds(seconds)));
    }

    protected override void OnDestroyed() => _texture?.Dispose();

    private IEnumerator<Wait> StopRenderAfter(Wait time)
    {
        yield return time;
        StopRender();
    }

    private (int Width, int Height) TextureSize
    {
        get
        {
            var size = _rawImage.Box.Size * _textureScaleFactor;
            return ((int)size.X, (int)size.Y);
        }
    }
}
