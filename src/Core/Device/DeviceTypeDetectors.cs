using KivoChess.Engine;
using static KivoChess.Core.ScreenUtils;

namespace KivoChess.Core;

public interface IDeviceTypeDetector
{
    /// <param name="aspect">Ratio of the longer to the shorter side of the screen.</param>
    TypeOfMobileDevice GetDeviceType(float aspect);
}

/// <summary>Recognises tablets by an aspect ratio of at most 1.5 or a diagonal of at least 7.8 inches.</summary>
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

    /// <summary>Returns the type of phone for an aspect ratio: above 1.9, above 16:9, or lower.</summary>
    internal static TypeOfMobileDevice PhoneTypeOf(float aspect) =>
        (double)aspect switch
        {
            > 1.9f => TypeOfMobileDevice.PhoneX,
            > 1.778 => TypeOfMobileDevice.Phone,
            _ => TypeOfMobileDevice.Phone5,
        };
}

/// <summary>Recognises tablets by the name of the model.</summary>
public sealed class DeviceTypeDetectorIos : IDeviceTypeDetector
{
    public TypeOfMobileDevice GetDeviceType(float aspect)
    {
        var isTablet = World.Current.Screen.Profile.Name.Contains("iPad", StringComparison.Ordinal);
        return isTablet ? TypeOfMobileDevice.Tablet : DeviceTypeDetectorCommon.PhoneTypeOf(aspect);
    }
}
