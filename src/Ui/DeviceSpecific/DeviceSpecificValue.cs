using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A value that differs between phones and tablets, and with the way a tablet is held. Asked anew each time, so it is right after a turn.</summary>
public abstract class DeviceSpecificValue<T>
{
    [Authored] private T _phoneValue = default!;
    [Authored] private T _tabletPortraitValue = default!;
    [Authored] private T _tabletLandscapeValue = default!;

    public T Value => !ScreenUtils.IsTablet ? _phoneValue : ScreenUtils.IsLandscape ? _tabletLandscapeValue : _tabletPortraitValue;
}

public sealed class DeviceSpecificFloat : DeviceSpecificValue<float>;

public sealed class DeviceSpecificInt : DeviceSpecificValue<int>;

public sealed class DeviceSpecificVector2 : DeviceSpecificValue<Vector2>;
