/*
 * Puts the static tablet check behind an interface; ScreenUtils keeps its first measured answer.
 */
namespace KivoChess.Core;

public interface IDeviceTypeProvider
{
    bool IsTablet();
}

public sealed class DeviceTypeProvider : IDeviceTypeProvider
{
    public bool IsTablet() => ScreenUtils.IsTablet;
}
