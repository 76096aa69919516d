/*
 * Looks up window templates by their type, first in a catalogue with separate lists for phones and
 * tablets, then in an aggregate of two catalogues. Templates come from the assets of the current
 * world, so the run in the field has to start before a catalogue is filled. The tests compare
 * instances, which works because loading a path again gives the same template.
 */
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.Spares.Tests;

/// <summary>
/// Checks catalogues that contain the templates of windows themselves, and not only references to them.
/// </summary>
public sealed class UiSceneSettingsTests : IDisposable
{
    private readonly TestRun _run = TestRun.Start(static _ => { });

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_missing_template_is_taken_from_the_other_type_of_device()
    {
        UiSceneSettings settings = new();
        settings.Phone.Windows.AddRange([View("windows/about-phone"), View("game/rounds")]);
        settings.Tablet.Windows.Add(View("windows/about-tablet"));
        Assert.Same(View("windows/about-phone"), Find<AboutWindowView>(settings));
        Assert.Same(View("windows/about-tablet"), Find<AboutWindowView>(settings, isTablet: true));
        // The tablet list has no GameOptionsView, so the one for phones is returned.
        Assert.Same(View("game/rounds"), Find<GameOptionsView>(settings, isTablet: true));
        // A type that is in neither list gives null and no exception.
        Assert.Null(Find<RoundEndWindowView>(settings));

        // Replacing does not fall back to the other device as a lookup does. The tablet list has
        // no GameOptionsView, so nothing is replaced and the result is false.
        Assert.False(settings.ReplaceView((GameOptionsView)View("game/rounds-tablet"), isTablet: true));
        Assert.True(settings.ReplaceView((AboutWindowView)View("windows/about-phone"), isTablet: true));
        Assert.Same(View("windows/about-phone"), Find<AboutWindowView>(settings, isTablet: true));
    }

    [Fact]
    public void A_template_is_taken_from_the_first_catalogue_that_has_it()
    {
        UiSceneSettings first = new();
        UiSceneSettings second = new();
        first.Phone.Windows.Add(View("windows/about-phone"));
        // This AboutWindowView must lose against the one in the first catalogue.
        second.Phone.Windows.AddRange([View("windows/about-tablet"), View("game/rounds")]);
        UiSceneSettingsAggregate both = new(first, second);
        Assert.Same(View("windows/about-phone"), Find<AboutWindowView>(both));
        Assert.Same(View("game/rounds"), Find<GameOptionsView>(both));
        // The full list keeps the template that a lookup by type would never reach, in the order
        // of the catalogues.
        Assert.Equal(
            [View("windows/about-phone"), View("windows/about-tablet"), View("game/rounds")],
            both.GetAllView(isTablet: false)
        );

        // The first catalogue has no view of this type, so the replacement goes to the second one
        // and keeps its index there.
        Assert.True(both.ReplaceView((GameOptionsView)View("game/rounds-tablet"), isTablet: false));
        Assert.Same(View("game/rounds-tablet"), second.Phone.Windows[1]);
    }

    private static AbstractWindowView? Find<T>(UiSceneSettingsBase settings, bool isTablet = false) =>
        settings.GetView(typeof(T), isTablet, KivoScreenOrientation.Portrait);

    private static AbstractWindowView View(string template) => World.Current.Assets.Load<AbstractWindowView>(template);
}
