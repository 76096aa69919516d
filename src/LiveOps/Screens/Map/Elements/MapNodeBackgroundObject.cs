using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>A place for scenery beside the road. How far from the road it stands depends on how much room there is.</summary>
[PackSafe]
public sealed class MapNodeBackgroundObject : Component
{
    public enum PositionType { Left = 0, Right = 1, Bottom = 2 }

    [Authored] private PositionType _positioning;

    /// <summary>Off, the scenery stays where its template put it.</summary>
    [Authored] private bool _useDifferentOffsets = true;
    [Authored] private int _pointsPhone, _pointsTablet, _pointsTabletLandscape;

    /// <summary>Made when it is needed, unless the template has one that follows the theme.</summary>
    [Authored] private Image? _image;

    private KivoScreenOrientation _orientation;
    private bool _isPhone;

    public PositionType Positioning => _positioning;

    /// <param name="sprite">Null leaves the place empty.</param>
    public void Setup(Picture? sprite, KivoScreenOrientation orientation, bool isPhone)
    {
        _isPhone = isPhone;
        if (sprite is null)
        {
            _image?.Enabled = false;
            return;
        }
        _image ??= Node.Add<Image>();
        (_image.Picture, _image.KeepAspect, _image.TakesTouches, _image.Enabled) = (sprite, true, false, true);
        if (_useDifferentOffsets) OnRotate(orientation);
    }

    public void OnRotate(KivoScreenOrientation orientation)
    {
        if (_image is not { Enabled: true } || !_useDifferentOffsets || orientation == _orientation) return;
        _orientation = orientation;
        _image.Box.SetAnchoredPositionX((orientation & KivoScreenOrientation.Portrait) == 0 ? _pointsTabletLandscape : _isPhone ? _pointsPhone : _pointsTablet);
    }
}
