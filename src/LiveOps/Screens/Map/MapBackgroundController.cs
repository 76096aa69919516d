using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// The background that scrolls with the map: the sky, and in front of it the scenery of all map pieces.
/// </summary>
[PackSafe]
public sealed class MapBackgroundController : Component
{
    [Authored]
    private Node _gradientGO = null!;

    [Authored]
    private UIGradient _gradient = null!;

    [Authored]
    private Node? _backImageGO;

    [Authored]
    private Image? _backImageSprite;

    [Authored]
    private Image? _backImageColor;

    [Authored]
    private KeepAspect? _ratioFitter;

    private float _offset;

    public void Setup(MapType mapType, Color gradientTop, Color gradientBottom, Picture? singleBack, Color backColor)
    {
        _offset = 0;
        var isImage = mapType == MapType.WithBackImage;
        _gradientGO.Active = !isImage;
        _backImageGO?.Active = isImage;
        if (isImage && singleBack is not null)
        {
            _backImageSprite?.Picture = singleBack;
            _ratioFitter?.Ratio = singleBack.Size.X / singleBack.Size.Y;
        }
        SetColors(gradientTop, gradientBottom, backColor);
    }

    public void SetColors(Color gradientTop, Color gradientBottom, Color backColor)
    {
        _gradient.Color1 = gradientTop;
        _gradient.Color2 = gradientBottom;
        _backImageColor?.Color = backColor;
    }

    /// <summary>
    /// Moves the scenery of a piece into the background, behind that of the lower pieces, because it is further away.
    /// </summary>
    public void AddBackgroundElement(MapElementWithBackground element)
    {
        if (!element.IsBackgroundObjectsOnlyHeight && element.BackgroundObjectsTransform is { } scenery)
        {
            scenery.SetParent(Node);
            scenery.Index = 0;
            scenery.Pivot = new(0.5f, 0);
            scenery.Anchors = new(new Vector2(0.5f, 0), new(0.5f, 0));
            scenery.Offset = new(0, _offset);
        }
        _offset += element.MapElementHeight;
    }
}
