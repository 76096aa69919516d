using KivoChess.Engine;
using static KivoChess.Core.ScreenUtils;

namespace KivoChess.Core;

public interface IDeviceTypeDetector
{
    /// <param name="aspect">The screen's longer side over its shorter one.</param>
    TypeOfMobileDevice GetDeviceType(float aspect);
}

/// <summary>Squarish screens and those of 7.8 inches and more are tablets.</summary>
public sealed class DeviceTypeDetectorCommon : IDeviceTypeDetector
{
    private const float MaxTabletAspect = 1.5f;
    private const float MinTabletInches = 7.8f;

    public TypeOfMobileDevice GetDeviceType(float aspect)
    {
        var screen = World.Current.Screen;
        var isTablet = aspect <= MaxTabletAspect || screen.Pixels.Length() / screen.Dpi >= MinTabletInches;
        return isTablet ? TypeOfMobileDevice.Tablet : PhoneTypeOf(aspect);
    }

    /// <summary>The phones differ in how long they are: beyond 16:9, 16:9 with a little to spare, and shorter.</summary>
    internal static TypeOfMobileDevice PhoneTypeOf(float aspect) => (double)aspect switch
    {
        > 1.9f => TypeOfMobileDevice.PhoneX,
        > 1.778 => TypeOfMobileDevice.Phone,
        _ => TypeOfMobileDevice.Phone5,
    };
}

/// <summary>Here the model's name says what a tablet is.</summary>
public sealed class DeviceTypeDetectorIos : IDeviceTypeDetector
{
    public TypeOfMobileDevice GetDeviceType(float aspect)
    {
        var isTablet = World.Current.Screen.Profile.Name.Contains("iPad", StringComparison.Ordinal);
        return isTablet ? TypeOfMobileDevice.Tablet : DeviceTypeDetectorCommon.PhoneTypeOf(aspect);
    }
}
