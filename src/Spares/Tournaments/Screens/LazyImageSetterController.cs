using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Large pictures of a screen, which are in memory only while it is shown: the screen says when.</summary>
public sealed class LazyImageSetterController : Component
{
    [Authored] private List<LazyImageSpriteSetter> _lazyImages = [];

    public void Show()
    {
        foreach (var lazy in _lazyImages) lazy.Image.Picture = lazy.Sprite.Value;
    }

    public void Hide()
    {
        foreach (var lazy in _lazyImages)
        {
            lazy.Image.Picture = null;
            lazy.Sprite.Release();
        }
    }
}

public record struct LazyImageSpriteSetter([property: Authored] Asset<Picture> Sprite, [property: Authored] Image Image);

/// <summary>The same for one picture, which comes when it is first seen and goes with its object.</summary>
public sealed class LazySpriteSetter : Component
{
    [Authored] private Asset<Picture> _sprite;
    [Authored] private Image _image = null!;

    protected override void OnStarted() => _image.Picture = _sprite.Value;
    protected override void OnDestroyed() => _sprite.Release();
}
