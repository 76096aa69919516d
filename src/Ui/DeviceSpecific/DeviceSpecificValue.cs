using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// A value that differs between phones, tablets in portrait orientation and tablets in landscape orientation. It has to
/// be read again after each change of orientation.
/// </summary>
public abstract class DeviceSpecificValue<T>
{
    [Authored]
    private T _phoneValue = default!;

    [Authored]
    private T _tabletPortraitValue = default!;

    [Authored]
    private T _tabletLandscapeValue = default!;

    public T Value =>
        !ScreenUtils.IsTablet ? _phoneValue
        : ScreenUtils.IsLandscape ? _tabletLandscapeValue
        : _tabletPortraitValue;
}

[PackSafe]
public sealed class DeviceSpecificFloat : DeviceSpecificValue<float>;

[PackSafe]
public sealed class DeviceSpecificInt : DeviceSpecificValue<int>;

[PackSafe]
public sealed class DeviceSpecificVector2 : DeviceSpecificValue<Vector2>;

/// <summary>Layout settings for each device, which can be applied to a target.</summary>
public abstract class DeviceSpecificSettings<TSettings, TTarget> : DeviceSpecificValue<TSettings>
    where TSettings : ILayoutSettings<TTarget>
{
    public void Apply(TTarget target) => Value.ApplyTo(target);
}

[PackSafe]
public sealed class DeviceSpecificRectTransform : DeviceSpecificSettings<RectTransformSettings, Box>;

[PackSafe]
public sealed class DeviceSpecificLayoutElementSettings : DeviceSpecificSettings<LayoutElementSettings, SizeHint>;

[PackSafe]
public sealed class DeviceSpecificLayoutGroupSettings : DeviceSpecificSettings<LayoutGroupSettings, Stack>;

[PackSafe]
public sealed class DeviceSpecificGridLayoutSettings : DeviceSpecificSettings<GridSettings, Grid>;
