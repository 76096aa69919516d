using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// A place for scenery beside the path. Its distance from the path depends on the device and the orientation.
/// </summary>
[PackSafe]
public sealed class MapNodeBackgroundObject : Component
{
    public enum PositionType
    {
        Left = 0,
        Right = 1,
        Bottom = 2,
    }

    [Authored]
    private PositionType _positioning;

    /// <summary>
    /// Whether the distance depends on the device. Otherwise the scenery stays where the template has it.
    /// </summary>
    [Authored]
    private bool _useDifferentOffsets = true;

    [Authored]
    private int _pointsPhone;

    [Authored]
    private int _pointsTablet;

    [Authored]
    private int _pointsTabletLandscape;

    /// <summary>
    /// Picture of the scenery. It is created when it is needed, unless the template has its own picture, which follows
    /// the theme.
    /// </summary>
    [Authored]
    private Image? _image;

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
        _image.Picture = sprite;
        _image.KeepAspect = true;
        _image.TakesTouches = false;
        _image.Enabled = true;
        if (_useDifferentOffsets)
            OnRotate(orientation);
    }

    public void OnRotate(KivoScreenOrientation orientation)
    {
        if (_image is not { Enabled: true } || !_useDifferentOffsets || orientation == _orientation)
            return;
        _orientation = orientation;
        _image.Box.SetAnchoredPositionX(
            (orientation & KivoScreenOrientation.Portrait) == 0 ? _pointsTabletLandscape
            : _isPhone ? _pointsPhone
            : _pointsTablet
        );
    }
}
