using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// A piece of the map. The pieces are placed one above the other, and their scenery is drawn in a layer behind all of
/// them.
/// </summary>
[PackSafe]
public class MapElementWithBackground : Component
{
    [Authored]
    public float MapElementHeight;

    /// <summary>The part that is made as wide as the path.</summary>
    [Authored]
    public Box? ScalableContentRectTransform;

    /// <summary>The scenery that is moved to the layer behind.</summary>
    [Authored]
    public Box? BackgroundObjectsTransform;

    /// <summary>Whether the piece has no scenery and only takes up its height in the layer behind.</summary>
    [Authored]
    public bool IsBackgroundObjectsOnlyHeight;

    public Box SelfRectTransform => Box;

    /// <summary>Also destroys the scenery, because it has been moved to another parent.</summary>
    protected override void OnDestroyed() => BackgroundObjectsTransform?.Destroy();
}

/// <summary>The ground below the first level.</summary>
[PackSafe]
public sealed class MapBottomObject : MapElementWithBackground
{
    [Authored]
    private Image _imageTop = null!;

    [Authored]
    private Image _imageBottom = null!;

    public void Setup(bool isEnable, Color topColor, Color bottomColor)
    {
        _imageTop.Enabled = isEnable;
        _imageBottom.Enabled = isEnable;
        if (!isEnable)
            return;
        _imageTop.Color = topColor;
        _imageBottom.Color = bottomColor;
    }
}
