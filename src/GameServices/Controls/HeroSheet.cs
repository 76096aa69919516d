using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>
/// A picture that stands on a sheet. The more the sheet has to offer, the smaller the picture. In a wide window they are side by side, and the sheet
/// is a card. Picture and card then keep to the safe area, and only floor and sky reach the window's edges.
/// </summary>
public sealed class HeroSheet : Component, ISizeHook
{
    private const float CardWidth = 363, CardMargin = 40;

    /// <summary>Above a card are the screen's round buttons. It becomes smaller rather than touch them.</summary>
    private const float AboveCard = 88;

    /// <summary>The picture reaches this far below the sheet's upper edge, behind its round corners.</summary>
    private const float Overlap = 20;

    /// <summary>Above a bar the sheet's lower margin may be so much smaller.</summary>
    private const float BarInMargin = 6;

    /// <summary>Its size in the template says only what shape it has.</summary>
    [Authored] private Box _hero = null!;
    [Authored] private Box _sheet = null!;

    /// <summary>What stands at the sides of the picture. It is left out where some of it would be cut off, or look out from behind the card.</summary>
    [Authored] private Node? _sides;
    [Authored] private Image _sheetImage = null!;

    /// <summary>The line around a card. In the dark theme nothing else separates the card from the sky.</summary>
    [Authored] private Box? _rim;

    /// <summary>Where the system or a bar covers the lower edge: the part of the screen that is free of the system, the bar, and what makes the sheet reach below both.</summary>
    [Authored] private Box? _safe, _bar, _below;

    /// <summary>How much larger than on a phone everything on the sheet is.</summary>
    [Authored] private float _scale = 1;

    /// <summary>The picture's upper part is sky, which may lie behind a title. At full size it shows the pieces in the middle and no halves of others.</summary>
    [Authored] private float _heroToFreeHeight = 1, _maxHeroToWidth = 1;

    /// <summary>How much of the picture's width everything in it needs.</summary>
    [Authored] private float _sidesToHero = 1;

    /// <summary>Height of the picture in a wide window, as a fraction of the height above the bar and of the width beside the card. The smaller one counts.</summary>
    [Authored] private float _wideHeroToHeight = 1.02f, _wideHeroToWidth = 1.3f;

    private Vector2 _shape;
    private bool IsWide => SideBySide.FitsInto(Box.Size);

    /// <summary>The sheet itself, without the picture.</summary>
    public Box Sheet => _sheet;

    public void LayOut()
    {
        var bar = _bar is { Active: true } ? _bar.Size.Y : 0;
        var covered = (_safe?.Anchors.Min.Y ?? 0) * Box.Size.Y;
        _below?.SetSize(Axis.Vertical, IsWide ? 0 : (covered + Math.Max(bar - BarInMargin, 0)) / _scale);
        _sheetImage.Rounded = IsWide ? Corners.All : Corners.Top;
        var edge = new Vector2(IsWide ? 1 : 0.5f, 0);
        (_sheet.Anchors, _sheet.Pivot) = (new(edge, edge), edge);
        _sheet.SetSize(Axis.Horizontal, IsWide ? CardWidth : Box.Size.X / _scale);
        _sheet.LayOutNow();
        _rim?.Active = IsWide;
        if (IsWide) LayOutCard(covered + bar, floor: bar > 0 ? covered + bar : 0);
        else
        {
            (_sheet.Scale, _sheet.Offset) = (new(_scale), default);
            var top = _sheet.Size.Y * _scale;
            PlaceHero(new(0, top - Overlap * _scale), Math.Min((Box.Size.Y - top) * _heroToFreeHeight, Box.Size.X * _maxHeroToWidth));
        }
    }

    /// <param name="covered">What the system and the bar take at the lower edge.</param>
    /// <param name="floor">Where the picture begins: the system covers only glass, and a bar has a ground of its own.</param>
    private void LayOutCard(float covered, float floor)
    {
        var (safe, size) = (_safe?.Anchors ?? Anchors.Fill, Box.Size);
        var margin = CardMargin + (1 - safe.Max.X) * size.X;
        var room = safe.Max.Y * size.Y - AboveCard - covered - CardMargin;
        var scale = Math.Min(_scale, room / _sheet.Size.Y);
        (_sheet.Scale, _sheet.Offset) = (new(scale), new(-margin, covered + CardMargin));
        if (_rim is not null) (_rim.Anchors, _rim.Pivot, _rim.Scale, _rim.Offset, _rim.ExtraSize) = (_sheet.Anchors, _sheet.Pivot, _sheet.Scale, _sheet.Offset, _sheet.Size);
        // The piece in the picture's middle stands in the middle of what the card leaves free.
        var (left, right) = (safe.Min.X * size.X, size.X - margin - CardWidth * scale);
        var height = Math.Min((size.Y - floor) * _wideHeroToHeight, (right - left) * _wideHeroToWidth);
        SizeHero(new((left + right - size.X) / 2, floor), height);
        _sides?.Active = false;
    }

    /// <summary>The picture's sides may be cut off, but must not be seen.</summary>
    private void PlaceHero(Vector2 place, float height)
    {
        SizeHero(place, Math.Max(height, Box.Size.X * _shape.Y / _shape.X));
        _sides?.Active = Box.Size.X >= _hero.Size.X * _sidesToHero;
    }

    private void SizeHero(Vector2 place, float height)
    {
        _hero.SetSize(Axis.Horizontal, height * _shape.X / _shape.Y);
        _hero.SetSize(Axis.Vertical, height);
        _hero.Offset = place;
    }

    void ISizeHook.OnSizeChanged() => LayOut();
    protected override void OnCreated() => _shape = _hero.Size;
}
