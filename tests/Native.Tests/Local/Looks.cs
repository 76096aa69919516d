/*
 * Takes a picture of each page above the game for several combinations of device, language and
 * theme. One run goes through consent, records, help, an advert and the pause in that order, since
 * each step needs the state left by the one before. The names of the pictures contain device and
 * language but not the theme, so rows that differ only in theme would share their names.
 */
using KivoChess.Engine;

namespace KivoChess.Native.Tests.Local;

/// <summary>The pages that the device lays over the game, as pictures.</summary>
public class Looks
{
    [Theory]
    [InlineData("phone", "en", false)]
    [InlineData("phone-short", "de", false)]
    [InlineData("phone-short", "ru", true)]
    [InlineData("tablet", "en", false)]
    public void Pages_over_the_game(string device, string language, bool dark)
    {
        using var app = new AppRun(ads: true, profile: DeviceProfile.Named(device), options: new() { Language = language, Dark = dark });
        var name = $"{device}-{language}";
        app.Run.Frames(2);
        app.Run.Picture($"consent-{name}");
        // The node is switched on directly, without a tap, to get the second state of the consent
        // page.
        app.Run.World.Root.Find("Kept/Consent/Safe/Page/Greeting/Points/Play")!.Active = true;
        app.Run.Picture($"consent2-{name}");
        app.Started();
        app.Run.Until(() => app.Journal.Contains("ads started"));

        AppRun.Get<IKivoAppController>().ShowPrivacyPreferences();
        app.Run.Picture($"records-{name}");
        app.Run.Back();
        AppRun.Get<KivoZendesk>().ShowHelpCenter(0);
        app.Run.Picture($"help-{name}");
        app.Run.Back();

        var ads = AppRun.Get<AdsManager>();
        ads.IsInterstitialEnable = ads.IsRewardedEnable = true;
        // The result is checked so that a refused advert fails here and doesn't lead to a picture
        // without one.
        Assert.True(ads.ShowInterstitial("test"));
        app.Run.Seconds(2.5);
        app.Run.Picture($"advert-{name}");
        // The second picture is taken 5.5 seconds after the advert was requested, and the close
        // button is tapped right after it.
        app.Run.Seconds(3);
        app.Run.Picture($"advert-close-{name}");
        app.Run.Tap("Advert/Safe/Close");
        Assert.True(ads.ShowRewardedVideo("test"));
        app.Run.Seconds(2);
        app.Run.Picture($"pause-{name}");
    }
}
