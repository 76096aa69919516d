/*
 * Checks that a box with a device-specific layout gets the size meant for a phone, an upright
 * tablet or a turned tablet. Each check starts its own run with one card that holds three
 * different sizes, so the measured size tells which layout was applied.
 */
using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

public sealed class DeviceSpecificRectTransformTests
{
    [Fact]
    public void A_box_has_the_layout_for_its_device_and_orientation()
    {
        Assert.Equal(new(300, 40), SizeOn(DeviceProfile.Phone, turned: false));
        Assert.Equal(new(500, 50), SizeOn(DeviceProfile.Tablet, turned: false));
        Assert.Equal(new(700, 60), SizeOn(DeviceProfile.Tablet, turned: true));
    }

    private static Vector2 SizeOn(DeviceProfile device, bool turned)
    {
        using var run = TestRun.Start(Build, device);
        run.Frames(1);
        if (turned)
            run.Rotate();
        return run.Find<Box>("Windows/Card").Size;
    }

    private static void Build(World world)
    {
        var windows = new Box("Windows", new Box("Screen", world.Root));
        windows.Parent!.Add<Canvas>();
        windows.FillParent();
        windows.Add<WindowsManager>().Initialize(null, []);
        new Node("Project").Add<Project>();

        var layout = new DeviceSpecificRectTransform();
        Fields.Set(layout, "phoneValue", new RectTransformSettings { SizeDelta = new(300, 40) });
        Fields.Set(layout, "tabletPortraitValue", new RectTransformSettings { SizeDelta = new(500, 50) });
        Fields.Set(layout, "tabletLandscapeValue", new RectTransformSettings { SizeDelta = new(700, 60) });
        // The card stays inactive until its component has the layout, so the component never
        // becomes active without a value.
        var card = new Box("Card", windows) { Active = false };
        card.Add<DeviceSpecificRectTransformComponent>().Value = layout;
        card.Active = true;
    }

    private sealed class Project : ProjectContext
    {
        /// <summary>
        /// Looks up the manager that Build has already added. Adding the project before the manager
        /// would leave nothing to bind.
        /// </summary>
        protected override void InitContainer() => Bind(World.First<WindowsManager>()!);
    }
}
