namespace KivoChess.Core;

public interface IDeviceTypeProvider
{
    bool IsTablet();
}

public class DeviceTypeProvider : IDeviceTypeProvider
{
    public virtual bool IsTablet() => ScreenUtils.IsTablet;
}
