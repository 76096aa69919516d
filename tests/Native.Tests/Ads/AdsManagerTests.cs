/*
 * Runs AdsManager against a module that records the calls it gets, and sends states back through
 * the phone as the native side would. The constructor registers the module under both plugin names
 * before Initialize, which calls it at once. Calls returns the record and empties it, so each
 * check sees only what happened since the last one.
 */
using System.Globalization;
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Native.Tests;

/// <summary>Checks the calls to the native ads module, and which callbacks get its messages.</summary>
public sealed class AdsManagerTests : IDisposable
{
    private readonly Phone _phone = new();
    private readonly Module _module = new();
    private readonly AdsManager _ads = new();

    public AdsManagerTests()
    {
        _phone.Register("ads.engine.AdsPlugin", _module);
        _phone.Register("crosspromo.engine.CrossPromoPlugin", _module);
        _ads.Initialize();
        Assert.Equal("AdsInit {\"logs\":False}", Calls());
    }

    public void Dispose() => _phone.Dispose();

    [Fact]
    public void The_native_module_is_called_only_for_changed_settings_and_shown_banners()
    {
        // Banners are not enabled yet, so neither this call nor the next reaches the module.
        _ads.ShowBanner(KivoBannerPosition.bottom, "menu");
        _ads.HideBanner();
        // Assigning true twice gives a single EnableBanner.
        _ads.IsBannerEnable = _ads.IsBannerEnable = true;
        _ads.IsCrossPromoEnable = true;
        _ads.IsCrossPromoEnable = false;
        // Switching off and on again does not initialize a second time, so CrossPromoInit appears
        // once in the list below.
        _ads.IsCrossPromoEnable = true;
        _ads.ShowBanner(KivoBannerPosition.top, "menu");
        _ads.HideBanner();
        // Leaves no entry in the list below, as the banner is hidden and the change is not forced.
        _ads.SetBannerNormalizedRect(new(0, 0, 1, 0.0625f), force: false);
        Assert.Equal(50, _ads.GetBannerHeight());
        Assert.Equal("EnableBanner, CrossPromoInit, ShowBanner menu TOP 0, HideBanner, GetBannerHeight 146", Calls());
    }

    [Fact]
    public void A_callback_gets_only_the_states_of_its_own_ad()
    {
        _ads.IsInterstitialEnable = _ads.IsRewardedEnable = true;
        List<string> heard = [];
        // The state "showing" comes from the call itself, before any message arrives.
        _ads.ShowInterstitial("end", state => heard.Add($"first {state}"));
        _ads.ShowRewardedVideo("undo", state => heard.Add($"second {state}"));
        // No video is available now. This must not end the first ad, which is still open.
        Say("EARewardedStateChanged", "noads");
        Say("EAInterstitialStateChanged", "shown");
        // States are case-sensitive: "Closed" is ignored, no callback hears it, and the ad still
        // counts as shown.
        Say("EAInterstitialStateChanged", "Closed");
        Assert.True(_ads.IsInterstitialShown);
        Say("EAInterstitialStateChanged", "closed");
        // The second callback was finished by "noads", so from here on only the third one hears
        // about the video.
        _ads.ShowRewardedVideo("undo", state => heard.Add($"third {state}"));
        Assert.Equal("first showing, second noads, first shown, first closed, third showing", string.Join(", ", heard));

        void Say(string message, string state)
        {
            _phone.Say(message, $$"""{"state":"{{state}}"}""");
            // Gives the message time to reach its callback before the test goes on.
            _phone.Run.Frames(2);
        }
    }

    [Fact]
    public void The_area_of_a_banner_starts_at_the_top_of_the_screen()
    {
        var page = new Box("page");
        page.Add<Canvas>();
        // A strip along the bottom edge, 81.25 high. The expected 0.1 means a page height of
        // 812.5, and the top of the strip is then 1 - 0.1 = 0.9 from above.
        var strip = new Box("strip", page)
        {
            Anchors = new(Vector2.Zero, new(1, 0)),
            Pivot = Vector2.Zero,
            ExtraSize = new(0, 81.25f),
        };
        var area = AdsManager.GetNativeAdPos(strip);
        var text = string.Create(
            CultureInfo.InvariantCulture,
            $"{MathF.Abs(area.X):0.000} {area.Y:0.000} {area.Width:0.000} {area.Height:0.000}"
        );
        Assert.Equal("0.000 0.900 1.000 0.100", text);
        var small = new Box("small", page) { Anchors = new(new(0.8f, 0), new(0.9f, 0.1f)) };
        // The box covers only 0.8 to 0.9 of the width, yet the area spans the whole width from 0
        // to 1.
        Assert.Equal((0, 1), (AdsManager.GetNativeAdPos(small).X, AdsManager.GetNativeAdPos(small).Width));
    }

    private string Calls()
    {
        var calls = string.Join(", ", _module.Calls);
        _module.Calls.Clear();
        return calls;
    }

    private sealed class Module : NativePlugin
    {
        public readonly List<string> Calls = [];

        public void AdsInit(string settings) => Calls.Add($"AdsInit {settings}");

        public void EnableBanner() => Calls.Add("EnableBanner");

        /// <summary>
        /// Not recorded, so enabling these ads adds nothing to the text from Calls; the same holds
        /// for enabling rewarded ads.
        /// </summary>
        public static void EnableInterstitial() { }

        public static void EnableRewarded() { }

        public void CrossPromoInit() => Calls.Add("CrossPromoInit");

        public void ShowBanner(string placement, string position, int inset) =>
            Calls.Add($"ShowBanner {placement} {position} {inset}");

        public void HideBanner() => Calls.Add("HideBanner");

        public int GetBannerHeight(int most)
        {
            Calls.Add($"GetBannerHeight {most}");
            return 50;
        }

        /// <summary>
        /// Accepts every request, so a state such as "noads" can come only from a message of the
        /// test.
        /// </summary>
        public static bool ShowInterstitial(string placement) => true;

        public static bool ShowRewarded(string placement) => true;
    }
}
