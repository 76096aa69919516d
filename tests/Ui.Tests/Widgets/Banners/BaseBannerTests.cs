using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

/// <summary>Tests the animations of widgets.</summary>
public sealed class BaseBannerTests : IDisposable
{
    private readonly TestRun _run = GalleryRun.Start();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_banner_finishes_its_animation_before_the_next_one_starts()
    {
        var banner = _run.World.Assets.Load<Node>("widgets/banner").Copy();
        var group = banner.Get<Group>()!;
        banner.Active = false;
        List<string> calls = [];
        var animation = new DefaultBannerAnimation(banner, null);
        animation.Show(animated: true, () => calls.Add("shown"));
        _run.Seconds(0.2);
        Assert.InRange(banner.Scale.X, 1.1f, 1.3f);
        Assert.False(group.TakesTouches);
        animation.Hide(animated: true, () => calls.Add("hidden"));
        Assert.Equal(["shown"], calls);
        _run.Seconds(1);
        Assert.Equal(["shown", "hidden"], calls);
        Assert.False(banner.Active);

        animation.Show(animated: true, () => calls.Add("shown again"));
        _run.Seconds(0.2);
        animation.Hide(animated: false, null);
        _run.Seconds(1);
        Assert.False(banner.Active); // the interrupted show animation does not make it visible again
        animation.Show(animated: false, null);
        Assert.Equal((1, 1, true), (banner.Scale.X, group.Opacity, group.TakesTouches));
    }

    [Fact]
    public void A_loading_icon_rotates_clockwise_and_restarts_whenever_it_is_shown()
    {
        var arc = new Box("Arc", _run.World.Root);
        arc.Add<LoaderRotationAnimation>();
        _run.Seconds(0.3 + 1 / 60.0);
        Assert.Equal(-90, arc.Turn, 0.1f);
        _run.Seconds(1.2);
        Assert.Equal(-90, MathF.IEEERemainder(arc.Turn, 360), 0.1f);
        arc.Active = false;
        arc.Active = true;
        Assert.Equal(0, arc.Turn);
    }

    [Fact]
    public void A_banner_is_visible_according_to_its_state_and_calls_back_only_after_changes()
    {
        var banner = _run.World.Assets.Load<SampleBanner>("gallery/sample-banner").Copy();
        var arrived = 0;
        banner.Initialize();
        banner.Subscribe();
        banner.Subscribe();
        banner.Show();
        Assert.True(banner.Node.Find("View")!.Active);
        // Not called, because the banner already has this state.
        banner.SetBannerState(BannerState.Active, animated: false, () => arrived++);
        banner.SetBannerState(BannerState.Loading, animated: false, () => arrived++);
        banner.SetBannerState(BannerState.ActiveStub, animated: false, () => arrived++);
        Assert.Throws<ArgumentOutOfRangeException>(() => banner.SetBannerState(BannerState.None));
        banner.Hide();
        banner.Unsubscribe();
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

    protected override void OnFocused() => Events.Add("focus");

    protected override void OnStateUpdated() => Events.Add($"{_state}");

    protected override void UpdateBannerState() => SetBannerState(BannerState.Active, animated: false);
}
