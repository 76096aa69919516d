using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>A part of a screen that is higher on long phones.</summary>
public sealed class DeviceSpacing : Component
{
    private const float LongPhoneAspect = 0.56f;

    [Authored]
    private SizeHint _layoutElement = null!;

    [Authored]
    private float _phoneHeight;

    [Authored]
    private float _phoneLongHeight;

    /// <param name="aspect">Ratio of width to height.</param>
    public void Initialize(float aspect) =>
        _layoutElement.PreferredHeight = aspect > LongPhoneAspect ? _phoneHeight : _phoneLongHeight;
}
