using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>
/// Lays out a screen with a large picture above a sheet of controls. The picture becomes smaller if the sheet has more
/// content. In a wide window they are side by side, and the sheet is a card.
/// </summary>
public sealed class HeroSheet : Component, ISizeHook
{
    private const float CardWidth = 363;
    private const float CardMargin = 40;

    /// <summary>
    /// Space above a card for the screen's round buttons. The card becomes smaller if it would touch them.
    /// </summary>
    private const float SpaceAboveCard = 88;

    /// <summary>Height of the picture's part that is behind the sheet's round corners.</summary>
    private const float Overlap = 20;

    /// <summary>Height by which the bar overlaps the sheet's lower margin.</summary>
    private const float BarMarginOverlap = 6;

    /// <summary>The large picture. Only the proportions of its size in the template matter.</summary>
    [Authored]
    private Box _hero = null!;

    [Authored]
    private Box _sheet = null!;

    /// <summary>
    /// Objects at the sides of the picture. They are hidden if they would be cut off, or partly covered by the card.
    /// </summary>
    [Authored]
    private Node? _sides;

    [Authored]
    private Image _sheetImage = null!;

    /// <summary>Line around the card, which separates it from the picture in the dark theme.</summary>
    [Authored]
    private Box? _rim;

    /// <summary>The area without system controls.</summary>
    [Authored]
    private Box? _safe;

    /// <summary>The bar at the lower edge.</summary>
    [Authored]
    private Box? _bar;

    /// <summary>The part of the sheet that is covered by the bar and by system controls.</summary>
    [Authored]
    private Box? _below;

    /// <summary>Scale of everything on the sheet, compared with a phone.</summary>
    [Authored]
    private float _scale = 1;

    /// <summary>
    /// Largest height of the picture in a narrow window, as a fraction of the height above the sheet.
    /// <see cref="_maxHeroToWidth"/> limits it further.
    /// </summary>
    [Authored]
    private float _heroToFreeHeight = 1;

    /// <summary>Largest height of the picture in a narrow window, as a fraction of the window's width.</summary>
    [Authored]
    private float _maxHeroToWidth = 1;

    /// <summary>
    /// Fraction of the picture's width that must be visible, so that the objects at its sides are not cut off.
    /// </summary>
    [Authored]
    private float _sidesToHero = 1;

    /// <summary>
    /// Largest height of the picture in a wide window, as a fraction of the height above the bar.
    /// <see cref="_wideHeroHeightToFreeWidth"/> limits it further.
    /// </summary>
    [Authored]
    private float _wideHeroHeightToFreeHeight = 1.02f;

    /// <summary>
    /// Largest height of the picture in a wide window, as a fraction of the width beside the sheet's card.
    /// </summary>
    [Authored]
    private float _wideHeroHeightToFreeWidth = 1.3f;

    private Vector2 _originalHeroSize;
    private static bool IsWide => ScreenUtils.IsLandscape;

    /// <summary>The sheet itself, without the picture.</summary>
    public Box Sheet => _sheet;

    public void LayOut()
    {
        var bar = _bar is { Active: true } ? _bar.Size.Y : 0;
        var covered = (_safe?.Anchors.Min.Y ?? 0) * Box.Size.Y;
        _below?.SetSize(Axis.Vertical, IsWide ? 0 : (covered + Math.Max(bar - BarMarginOverlap, 0)) / _scale);
        _sheetImage.Rounded = IsWide ? Corners.All : Corners.Top;
        var edge = new Vector2(IsWide ? 1 : 0.5f, 0);
        _sheet.Anchors = new(edge, edge);
        _sheet.Pivot = edge;
        _sheet.SetSize(Axis.Horizontal, IsWide ? CardWidth : Box.Size.X / _scale);
        _sheet.LayOutNow();
        _rim?.Active = IsWide;
        if (IsWide)
            LayOutCard(covered + bar, floor: bar > 0 ? covered + bar : 0);
        else
        {
            _sheet.Scale = new(_scale);
            _sheet.Offset = default;
            var top = _sheet.Size.Y * _scale;
            PlaceHeroAboveSheet(
                new(0, top - Overlap * _scale),
                Math.Min((Box.Size.Y - top) * _heroToFreeHeight, Box.Size.X * _maxHeroToWidth)
            );
        }
    }

    /// <param name="covered">Height that the system and the bar cover at the lower edge.</param>
    /// <param name="floor">
    /// Lower edge of the picture. The picture ends above a bar, but continues behind the system's controls.
    /// </param>
    private void LayOutCard(float covered, float floor)
    {
        var (safe, size) = (_safe?.Anchors ?? Anchors.Fill, Box.Size);
        var margin = CardMargin + (1 - safe.Max.X) * size.X;
        var room = safe.Max.Y * size.Y - SpaceAboveCard - covered - CardMargin;
        var scale = Math.Min(_scale, room / _sheet.Size.Y);
        _sheet.Scale = new(scale);
        _sheet.Offset = new(-margin, covered + CardMargin);
        if (_rim is not null)
        {
            _rim.Anchors = _sheet.Anchors;
            _rim.Pivot = _sheet.Pivot;
            _rim.Scale = _sheet.Scale;
            _rim.Offset = _sheet.Offset;
            _rim.ExtraSize = _sheet.Size;
        }
        // The piece in the middle of the picture is centred in the space beside the card.
        var (left, right) = (safe.Min.X * size.X, size.X - margin - CardWidth * scale);
        var height = Math.Min(
            (size.Y - floor) * _wideHeroHeightToFreeHeight,
            (right - left) * _wideHeroHeightToFreeWidth
        );
        SetHeroSizeAndOffset(new((left + right - size.X) / 2, floor), height);
        _sides?.Active = false;
    }

    /// <summary>
    /// Places the picture in a narrow window. It always fills the window's width, so its sides may be cut off.
    /// </summary>
    private void PlaceHeroAboveSheet(Vector2 offset, float height)
    {
        SetHeroSizeAndOffset(offset, Math.Max(height, Box.Size.X * _originalHeroSize.Y / _originalHeroSize.X));
        _sides?.Active = Box.Size.X >= _hero.Size.X * _sidesToHero;
    }

    private void SetHeroSizeAndOffset(Vector2 offset, float height)
    {
        _hero.SetSize(Axis.Horizontal, height * _originalHeroSize.X / _originalHeroSize.Y);
        _hero.SetSize(Axis.Vertical, height);
        _hero.Offset = offset;
    }

    void ISizeHook.OnSizeChanged() => LayOut();

    protected override void OnCreated() => _originalHeroSize = _hero.Size;
}
