/*
 * Checks how a loaded catalogue finds a window template by view type, device and orientation, and
 * what replacing one changes. Catalogues and templates both come from the assets of the current
 * world through Load, so the run in _run has to exist first. The expected template is loaded by
 * its name and compared by reference.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Windows;

namespace KivoChess.Ui.Tests.Catalogues;

public sealed class UiSceneSettingsLazyTests : IDisposable
{
    private readonly TestRun _run = TestRun.Start(_ => { });

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData("own", typeof(PlainView), "phone", KivoScreenOrientation.Landscape, "page")]
    [InlineData("own", typeof(PlainView), "tablet", KivoScreenOrientation.Landscape, "page-wide")]
    [InlineData("own", typeof(PlainView), "tablet", KivoScreenOrientation.Portrait, "page")]
    // The tablet has no template for this view, so the phone's is used.
    [InlineData("own", typeof(OneOffView), "tablet", KivoScreenOrientation.Portrait, "once")]
    // Views are not found by a base type.
    [InlineData("own", typeof(AbstractWindowView), "phone", KivoScreenOrientation.Portrait, null)]
    [InlineData("own", typeof(SheetView), "phone", KivoScreenOrientation.Portrait, null)]
    [InlineData("feature", typeof(SecondSheetView), "tablet", KivoScreenOrientation.Portrait, "second-sheet")]
    public void A_view_is_found_by_type_device_and_orientation(
        string catalogue,
        Type type,
        string device,
        KivoScreenOrientation orientation,
        string? template
    )
    {
        var found = Load<UiSceneSettingsBase>($"templates/windows/{catalogue}")
            .GetView(type, device == "tablet", orientation);
        // Same passes for one and the same object only, so the template must be shared and not
        // copied on loading. If null is expected, GetView must return null and not some other
        // view.
        Assert.Same(template is null ? null : View(template), found);
    }

    [Fact]
    public void Replacing_a_view_only_changes_the_given_device_class()
    {
        var settings = Load<UiSceneSettingsBase>("templates/windows/own");
        // The tablet gets this view from the phone's set when it asks for it. Replacing does not
        // look there, so nothing is changed and the result is false.
        Assert.False(settings.ReplaceView((OneOffView)View("once"), isTablet: true));
        Assert.True(settings.ReplaceView((PlainView)View("page-wide"), isTablet: false));
        Assert.Same(
            View("page-wide"),
            settings.GetView(typeof(PlainView), isTablet: false, KivoScreenOrientation.Portrait)
        );
        // The phone now answers with "page-wide" in portrait, so "page" shows that the tablet kept
        // its own answer.
        Assert.Same(View("page"), settings.GetView(typeof(PlainView), isTablet: true, KivoScreenOrientation.Portrait));
    }

    private static T Load<T>(string path)
        where T : class => World.Current.Assets.Load<T>(path);

    private static AbstractWindowView View(string template) => Load<AbstractWindowView>($"windows/{template}");
}
