/*
 * Checks which window template a catalogue gives for a view type, a device and an orientation. The
 * tests load catalogues from the assets or fill UiSceneSettings by hand, ask GetView and compare
 * the result with the template that View loads. Replacing a view and joining several catalogues
 * are checked by asking again afterwards.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Windows;

namespace KivoChess.Ui.Tests.Catalogues;

public sealed class FindingTemplates : IDisposable
{
    /// <summary>
    /// Load goes through World.Current, so a run has to be started before a test body loads
    /// anything. xUnit creates the class anew for each case, and with it this run.
    /// </summary>
    private readonly TestRun _run = TestRun.Start(_ => { });
    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData("own", typeof(PlainView), "phone", KivoScreenOrientation.Landscape, "page")]
    [InlineData("own", typeof(PlainView), "tablet", KivoScreenOrientation.Landscape, "page-wide")]
    [InlineData("own", typeof(PlainView), "tablet", KivoScreenOrientation.Portrait, "page")]
    [InlineData("own", typeof(OneOffView), "tablet", KivoScreenOrientation.Portrait, "once")]       // from the phone's set
    [InlineData("own", typeof(AbstractWindowView), "phone", KivoScreenOrientation.Portrait, "page")]
    [InlineData("own", typeof(SheetView), "phone", KivoScreenOrientation.Portrait, null)]
    [InlineData("feature", typeof(SecondSheetView), "tablet", KivoScreenOrientation.Portrait, "second-sheet")]
    [InlineData("feature", typeof(PlainView), "phone", KivoScreenOrientation.Portrait, null)]       // lazy entries answer only for what derives from them
    public void A_view_is_found_by_type_device_and_orientation(string catalogue, Type type, string device, KivoScreenOrientation orientation, string? template)
    {
        var found = Load<UiSceneSettingsBase>($"templates/windows/{catalogue}").GetView(type, device == "tablet", orientation);
        // Compares references: the catalogue and View must give the same object, and an equal copy
        // would fail. A null template means that the view must not be found.
        Assert.Same(template is null ? null : View(template), found);
    }

    [Fact]
    public void A_view_for_the_other_orientation_is_better_than_none()
    {
        UiSceneSettings settings = new();
        settings.Tablet.Windows.Add(View("page-wide"));
        // The single template belongs to the tablet and is the wide one, yet it is given for a
        // phone in portrait. The search goes on to the other device and the other orientation
        // before it gives up.
        Assert.Same(View("page-wide"), settings.GetView(typeof(PlainView), isTablet: false, KivoScreenOrientation.Portrait));
    }

    [Fact]
    public void Replacing_touches_only_the_device_that_is_asked_for()
    {
        var settings = Load<UiSceneSettingsBase>("templates/windows/own");
        // GetView would find this view for a tablet in the phone's set, but ReplaceView looks only
        // at the given device and returns false.
        Assert.False(settings.ReplaceView((OneOffView)View("once"), isTablet: true));
        Assert.True(settings.ReplaceView((PlainView)View("hasty"), isTablet: true));
        Assert.Same(View("hasty"), settings.GetView(typeof(PlainView), isTablet: true, KivoScreenOrientation.Landscape));
        // The phone still has its old template, so the replacement did not reach its set.
        Assert.Same(View("page"), settings.GetView(typeof(PlainView), isTablet: false, KivoScreenOrientation.Landscape));
    }

    [Fact]
    public void Several_catalogues_answer_as_one_in_their_order()
    {
        UiSceneSettings first = new(), second = new();
        first.Phone.Windows.Add(View("page"));
        second.Phone.Windows.AddRange([View("page-wide"), View("once")]);
        UiSceneSettingsAggregate both = new(first, second);
        // Both catalogues have a PlainView, and the first one wins. OneOffView is missing in the
        // first, so the search goes on to the second.
        Assert.Same(View("page"), Find<PlainView>());
        Assert.Same(View("once"), Find<OneOffView>());
        Assert.Equal([View("page"), View("page-wide"), View("once")], both.GetAllView(isTablet: false));

        Assert.True(both.ReplaceView((PlainView)View("hasty"), isTablet: false));
        Assert.Same(View("hasty"), Find<PlainView>());
        // The replacement stops at the first catalogue that has the view. The PlainView of the
        // second one stays as it was.
        Assert.Same(View("page-wide"), second.Phone.Windows[0]);
        // With no catalogue to ask, the answer is null and not an exception.
        Assert.Null(new UiSceneSettingsAggregate().GetViewController(typeof(PopupWindow), isTablet: false));

        // Asks the joined catalogues at each call, so the same question shows the state before and
        // after a replacement.
        AbstractWindowView? Find<T>() => both.GetView(typeof(T), isTablet: false, KivoScreenOrientation.Portrait);
    }

    private static T Load<T>(string path) where T : class => World.Current.Assets.Load<T>(path);
    private static AbstractWindowView View(string template) => Load<AbstractWindowView>($"windows/{template}");
}
