using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>
/// Loads large pictures of a screen when it is shown, and releases them when it is hidden. The screen has to call both
/// methods.
/// </summary>
public sealed class LazyImageSetterController : Component
{
    [Authored]
    private List<LazyImageSpriteSetter> _lazyImages = [];

    public void Show()
    {
        foreach (var lazy in _lazyImages)
            lazy.Image.Picture = lazy.Sprite.Value;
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

public record struct LazyImageSpriteSetter(
    [property: Authored] Asset<Picture> Sprite,
    [property: Authored] Image Image
);

/// <summary>Loads one picture when it is first shown, and releases it when its node is destroyed.</summary>
public sealed class LazySpriteSetter : Component
{
    [Authored]
    private Asset<Picture> _sprite;

    [Authored]
    private Image _image = null!;

    protected override void OnStarted() => _image.Picture = _sprite.Value;

    protected override void OnDestroyed() => _sprite.Release();
}
