/*
 * Leads a banner through its whole life, from Initialize over Subscribe, Show and several states
 * to Hide and Unsubscribe. SampleBanner writes each hook it receives to a list, and the test
 * compares that list with the expected order at the end.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class BaseBannerTests : IDisposable
{
    private readonly TestRun _run = GalleryRun.Start();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_banner_is_visible_according_to_its_state_and_calls_back_only_after_changes()
    {
        var banner = _run.World.Assets.Load<SampleBanner>("gallery/sample-banner").Copy();
        var arrived = 0;
        banner.Initialize();
        banner.Subscribe();
        // The second call must do nothing, so "on" appears once in the list.
        banner.Subscribe();
        banner.Show();
        Assert.True(banner.Node.Find("View")!.Active);
        // Not called, because the banner already has this state.
        banner.SetBannerState(BannerState.Active, animated: false, () => arrived++);
        banner.SetBannerState(BannerState.Loading, animated: false, () => arrived++);
        banner.SetBannerState(BannerState.ActiveStub, animated: false, () => arrived++);
        // None is no state to switch to: the call throws and adds no entry to the list.
        Assert.Throws<ArgumentOutOfRangeException>(() => banner.SetBannerState(BannerState.None));
        banner.Hide();
        banner.Unsubscribe();
        // Loading and ActiveStub are both logged as changes, but they produce one callback between
        // them.
        Assert.Equal(1, arrived);
        Assert.False(banner.Node.Find("View")!.Active);
        Assert.Equal(["made", "on", "Active", "Loading", "ActiveStub", "Hidden", "off"], banner.Events);
    }
}

/// <summary>A banner that always has something to show.</summary>
public sealed class SampleBanner : BaseBanner<Image>
{
    public List<string> Events { get; } = [];

    protected override void OnInitialize() => Events.Add("made");

    protected override void OnBecomeVisible() { }

    protected override void OnSubscribe() => Events.Add("on");

    protected override void OnUnsubscribe() => Events.Add("off");

    /// <summary>
    /// The expected list has no "focus", so the test would fail if this hook ran.
    /// </summary>
    protected override void OnFocused() => Events.Add("focus");

    /// <summary>
    /// The hook runs after the field has changed, so the list shows the new state and not the one
    /// before.
    /// </summary>
    protected override void OnStateUpdated() => Events.Add($"{_state}");

    /// <summary>
    /// Show leads here, which is why Active is the first state in the list.
    /// </summary>
    protected override void UpdateBannerState() => SetBannerState(BannerState.Active, animated: false);
}
