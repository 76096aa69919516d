using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>A piece of the map. They stand one above the other; the scenery of each lies in a layer behind all of them.</summary>
[PackSafe]
public class MapElementWithBackground : Component
{
    [Authored] public float MapElementHeight;

    /// <summary>What becomes as wide as the road.</summary>
    [Authored] public Box? ScalableContentRectTransform;

    /// <summary>The scenery that goes into the layer behind.</summary>
    [Authored] public Box? BackgroundObjectsTransform;

    /// <summary>There is no scenery; the layer only stays level with the road.</summary>
    [Authored] public bool IsBackgroundObjectsOnlyHeight;

    public Box SelfRectTransform => Box;

    /// <summary>The scenery has another parent by now, and goes with its piece all the same.</summary>
    protected override void OnDestroyed() => BackgroundObjectsTransform?.Destroy();
}

/// <summary>The ground on which the way begins.</summary>
[PackSafe]
public sealed class MapBottomObject : MapElementWithBackground
{
    [Authored] private Image _imageTop = null!, _imageBottom = null!;

    public void Setup(bool isEnable, Color topColor, Color bottomColor)
    {
        (_imageTop.Enabled, _imageBottom.Enabled) = (isEnable, isEnable);
        if (!isEnable) return;
        // Below each is its continuation in a wide window.
        foreach (var image in _imageTop.Node.AllBelow<Image>()) image.Color = topColor;
        foreach (var image in _imageBottom.Node.AllBelow<Image>()) image.Color = bottomColor;
    }
}
