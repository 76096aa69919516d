using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>This part adapts the layout to the size of the screen and to the scroll position.</summary>
public sealed partial class WinScreenView
{
    /// <summary>
    /// Scroll distance over which the rays fade and the board shrinks, in units: half the width of a phone's board.
    /// </summary>
    private const float FadeDistance = 180;
    private const float MinPreviewScale = 0.65f;

    /// <summary>
    /// Height of the hidden content, in units, from which the soft edge of the list is fully visible.
    /// </summary>
    private const float AlphaStep = 100;

    [Authored]
    private ScrollArea _scroll = null!;

    [Authored]
    private Box _content = null!;

    [Authored]
    private Box _preview = null!;

    [Authored]
    private Box _beside = null!;

    [Authored]
    private Group _raysRoot = null!;

    [Authored]
    private Image _topGradient = null!;

    [Authored]
    private Image _bottomGradient = null!;

    [Authored]
    private DeviceSpecificFloat _previewSize = null!;

    [Authored]
    private DeviceSpecificFloat _newModesPreviewSize = null!;

    [Authored]
    private DeviceSpecificFloat _raysSize = null!;
    private int _previewSiblingIndex;

    /// <summary>Ends a running animation and lays out the window again, after a tablet has been rotated.</summary>
    public void OnOrientationChanged()
    {
        if (_winSequence is { Active: true } sequence)
            sequence.Finish();
        LayOut();
    }

    protected override void OnCreated()
    {
        _previewSiblingIndex = _preview.Index;
        _scroll.Changed += OnScrollValueChanged;
    }

    /// <summary>Makes the content as high as the window, or higher if it does not fit.</summary>
    private void LayOut()
    {
        PlacePreview(isBeside: ScreenUtils.IsTablet && ScreenUtils.IsLandscape);
        _content.SetSize(Axis.Vertical, MathF.Max(_scroll.Box.Size.Y, SizeRequest.Of(_content, Axis.Vertical).Min));
        Box.LayOutNow();
        if (_board is not null)
            _board.Scale = new(_fieldRoot.Size.X / (8 * BoardPlaces.TileSize));
        MoveRaysToPreview();
        OnScrollValueChanged();
    }

    /// <summary>
    /// Puts the board beside the other content on tablets in landscape orientation, and above it otherwise.
    /// </summary>
    private void PlacePreview(bool isBeside)
    {
        if (_preview.Parent != (isBeside ? _beside : _content))
        {
            _preview.SetParent(isBeside ? _beside : _content);
            if (!isBeside)
                _preview.Index = _previewSiblingIndex;
        }
        if (isBeside)
            _preview.Offset = Vector2.Zero; // otherwise the layout of the column sets the preview's offset
        PlaceWidgets(isBeside);
        var size = (_settings.IsNewModes ? _newModesPreviewSize : _previewSize).Value;
        _preview.SetSize(Axis.Horizontal, size);
        _preview.SetSize(Axis.Vertical, size);
        _raysRoot.Box.ExtraSize = new(_raysSize.Value);
        _content.Anchors = new(new(isBeside ? _beside.Anchors.Max.X : 0, 1), Vector2.One);
    }

    /// <summary>
    /// Puts the features' panels below the buttons, or above the buttons if the board is beside them.
    /// </summary>
    private void PlaceWidgets(bool isBeside)
    {
        _spaceAboveWidgets.Active = WidgetsBelow.Any() && (isBeside || !HasTwoButtons);
        if (isBeside == _widgetsRoot.Index < _spaceAboveButtons.Index)
            return;
        var next = isBeside ? _spaceAboveButtons : _mainButton.Node;
        _spaceAboveWidgets.Index = next.Index;
        _widgetsRoot.Index = isBeside ? next.Index : _spaceAboveWidgets.Index;
    }

    private void MoveRaysToPreview() =>
        _raysRoot.Node.WorldPosition = _level.WorldPosition with { Z = _raysRoot.Node.WorldDepth };

    private void OnScrollValueChanged()
    {
        var (position, hidden) = (_scroll.Position.Y, MathF.Max(_content.Size.Y - _scroll.Box.Size.Y, 0));
        _topGradient.Color = Color.White.WithAlpha(Math.Clamp((1 - position) * hidden / AlphaStep, 0, 1));
        _bottomGradient.Color = Color.White.WithAlpha(Math.Clamp(position * hidden / AlphaStep, 0, 1));
        if (_winSequence is { Active: true })
            return;

        // While the board is scrolled out of the window, the rays fade and the board shrinks.
        var (middle, rays) = (Box.ToLocal(_preview.WorldPosition), Box.ToLocal(_raysRoot.Node.WorldPosition));
        _raysRoot.Opacity = 1 - Math.Clamp(MathF.Abs(middle.Y - rays.Y) / FadeDistance, 0, 1);
        var below = Box.Rect.Top - (middle.Y + _preview.Size.Y / 2);
        _level.Scale = new Vector2(Math.Clamp((below + _preview.Size.Y / 3) / FadeDistance, MinPreviewScale, 1));
    }
}
