using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <param name="Offset">Middle of the preview, measured from the middle of the postcard.</param>
/// <param name="Size">Width and height.</param>
public readonly record struct LargePreviewPlace(Vector2 Offset, float Size);

/// <summary>
/// Places the parts of the postcard screen and divides the free height between the gaps. On phones, the middle gap is
/// filled first. On tablets, each gap gets a fixed fraction. Sizes are in units.
/// </summary>
[PackSafe]
public sealed class LiveOpsPostcardScreenDynamicConfigurator : Component
{
    /// <summary>
    /// Largest card size on tablets, as a fraction of the screen's width. It leaves room for the neighbouring cards in
    /// a tall window.
    /// </summary>
    private const float MaxCardWidthFraction = 0.72f;

    /// <summary>Largest size of the preview in a wide window, where it is beside the card.</summary>
    private const float MaxPreviewSizeBeside = 296;

    /// <summary>Smallest distance between the preview and the edge of the window.</summary>
    private const float PreviewMargin = 12;

    /// <summary>Size of the large preview in a tall window, where it is between the card and the play button.</summary>
    private const float PreviewSizeBelow = 312;

    [Authored]
    private Box _root = null!;

    [Authored]
    private Box _timerRoot = null!;

    [Authored]
    private Box _cardsRoot = null!;

    [Authored]
    private Box _paginatorRoot = null!;

    [Authored]
    private Box _buttonRoot = null!;

    [Authored]
    private float _phoneConstTopOffset = 100;

    [Authored]
    private float _phoneConstCardHeader = 36;

    [Authored]
    private float _phoneConstPaginator = 20;

    [Authored]
    private float _phoneConstButton = 50;

    [Authored]
    private float _phoneDynamicTopSpacePercent = 1;

    [Authored]
    private float _phoneDynamicMiddleSpaceMax = 24;

    [Authored]
    private float _phoneDynamicBottomSpacePercent = 1.5f;

    [Authored]
    private float _phoneConstCardXOffset = 20;

    [Authored]
    private float _tabletConstTopOffset = 44;

    [Authored]
    private float _tabletConstTimer = 48;

    [Authored]
    private float _tabletConstCardHeader = 36;

    [Authored]
    private float _tabletConstPaginator = 20;

    [Authored]
    private float _tabletConstButton = 50;

    [Authored]
    private float _tabletConstTimerOffset = 24;

    [Authored]
    private float _tabletConstPaginatorSpace = 40;

    [Authored]
    private float _tabletCardPercent = 0.5f;

    [Authored]
    private float _tabletDynamicTopSpacePercent = 1;

    [Authored]
    private float _tabletDynamicMiddleSpacePercent = 1;

    [Authored]
    private float _tabletDynamicBottomSpacePercent = 2;

    [Authored]
    private float _tabletLConstTimerOffset = 16;

    [Authored]
    private float _tabletLConstPaginatorSpace = 16;

    [Authored]
    private float _tabletLCardPercent = 0.55f;

    [Authored]
    private float _tabletLDynamicTopSpacePercent = 1;

    [Authored]
    private float _tabletLDynamicMiddleSpacePercent = 1;

    [Authored]
    private float _tabletLDynamicBottomSpacePercent = 2;

    private readonly record struct TabletSpacing(
        float TimerOffset,
        float PaginatorSpace,
        float Card,
        float Top,
        float Middle,
        float Bottom
    );

    /// <summary>Width and height of a card.</summary>
    public float CardSize { get; private set; }

    /// <summary>
    /// Place for a large preview that covers no square of the card. Null on phones, which have no room for it.
    /// </summary>
    public LargePreviewPlace? Preview { get; private set; }

    /// <param name="hasPreview">Whether the screen can show previews, so that they need a place.</param>
    /// <param name="cardSpace">Distance between two cards.</param>
    public void Configure(bool hasPreview, float cardSpace)
    {
        if (!ScreenUtils.IsTablet)
            ConfigurePhone();
        else if (hasPreview && !ScreenUtils.IsLandscape)
            ConfigureTabletWithPreviewBelow();
        else
        {
            ConfigureTablet();
            Preview = FindPlaceOverNeighbour(cardSpace);
        }
    }

    private void ConfigurePhone()
    {
        SetCardSize(_root.Size.X - 2 * _phoneConstCardXOffset);
        var free =
            _root.Size.Y
            - (_phoneConstTopOffset + _phoneConstCardHeader + _phoneConstPaginator + _phoneConstButton + CardSize);
        free -= MathF.Min(free, _phoneDynamicMiddleSpaceMax);
        var unit = free / (_phoneDynamicTopSpacePercent + _phoneDynamicBottomSpacePercent);
        _cardsRoot.Offset = new(
            0,
            -(_phoneConstCardHeader + _phoneConstTopOffset + _phoneDynamicTopSpacePercent * unit)
        );
        _paginatorRoot.Offset = new(0, _phoneDynamicBottomSpacePercent * unit + _phoneConstButton);
    }

    private void ConfigureTablet()
    {
        PlaceOnTablet(
            ScreenUtils.IsLandscape
                ? new(
                    _tabletLConstTimerOffset,
                    _tabletLConstPaginatorSpace,
                    _tabletLCardPercent,
                    _tabletLDynamicTopSpacePercent,
                    _tabletLDynamicMiddleSpacePercent,
                    _tabletLDynamicBottomSpacePercent
                )
                : new(
                    _tabletConstTimerOffset,
                    _tabletConstPaginatorSpace,
                    _tabletCardPercent,
                    _tabletDynamicTopSpacePercent,
                    _tabletDynamicMiddleSpacePercent,
                    _tabletDynamicBottomSpacePercent
                )
        );
    }

    /// <summary>
    /// Returns a place in the middle of the visible part of the card on the left, which cannot be played. The first
    /// card has no neighbour there, but the same room.
    /// </summary>
    private LargePreviewPlace FindPlaceOverNeighbour(float cardSpace)
    {
        var beside = (Node.GetAbove<Canvas>()!.Root.Box.Size.X - CardSize) / 2 - cardSpace;
        var visible = MathF.Min(beside, CardSize);
        var size = MathF.Min(MaxPreviewSizeBeside, visible - 2 * PreviewMargin);
        return new(new(-(CardSize + visible) / 2 - cardSpace, 0), size);
    }

    /// <summary>Makes the card smaller, so that a large preview fits between its dots and the play button.</summary>
    private void ConfigureTabletWithPreviewBelow()
    {
        var spacing = new TabletSpacing(TimerOffset: 16, PaginatorSpace: 16, Card: 0.46f, Top: 1, Middle: 2, Bottom: 2);
        var gap = PlaceOnTablet(spacing, PreviewSizeBelow) / 2;
        var toCard = spacing.PaginatorSpace + _tabletConstPaginator + gap;
        Preview = new(new(0, -(CardSize + PreviewSizeBelow) / 2 - toCard), PreviewSizeBelow);
    }

    /// <param name="preview">Height of a preview between the dots and the play button.</param>
    /// <returns>Free height between the dots and the play button, without the preview.</returns>
    private float PlaceOnTablet(TabletSpacing shape, float preview = 0)
    {
        var height = _root.Size.Y;
        SetCardSize(MathF.Min(height * shape.Card, _root.Size.X * MaxCardWidthFraction));
        var timer = shape.TimerOffset + _tabletConstTopOffset;
        var free =
            height
            - (
                timer
                + _tabletConstTimer
                + _tabletConstCardHeader
                + CardSize
                + shape.PaginatorSpace
                + _tabletConstPaginator
                + preview
                + _tabletConstButton
            );
        var unit = free / (shape.Top + shape.Middle + shape.Bottom);
        _timerRoot.Offset = new(0, -timer);
        _cardsRoot.Offset = new(0, -(_tabletConstCardHeader + shape.Top * unit + timer + _tabletConstTimer));
        _paginatorRoot.Offset = new(0, (shape.Middle + shape.Bottom) * unit + preview + _tabletConstButton);
        _buttonRoot.Offset = new(0, shape.Bottom * unit);
        return shape.Middle * unit;
    }

    private void SetCardSize(float size)
    {
        CardSize = size;
        _cardsRoot.SetSize(Axis.Vertical, size);
    }
}
