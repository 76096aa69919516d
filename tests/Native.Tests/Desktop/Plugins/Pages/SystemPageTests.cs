using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Native.Tests.Desktop;

/// <summary>Checks the pages that the device shows above the game.</summary>
public class SystemPageTests
{
    [Theory]
    [InlineData("phone")]
    [InlineData("tablet")]
    public void Pages_look_as_they_should(string device)
    {
        using var app = new AppRun(ads: true, profile: DeviceProfile.Named(device));
        ShowAll(app, page =>
        {
            if (device == "phone" || page is "consent" or "pause")
                app.Run.ComparePicture($"{page}-{device}");
        });
    }

    [Theory]
    [InlineData("de")]
    [InlineData("es")]
    [InlineData("fr")]
    [InlineData("pt-BR")]
    [InlineData("ru")]
    [InlineData("ar")]
    [InlineData("xx")]
    public void Pages_are_translated_and_every_text_fits(string language)
    {
        using var app = new AppRun(
            ads: true,
            profile: DeviceProfile.PhoneShort,
            options: new() { Language = language, Dark = true }
        );
        var isEnglish = false;
        ShowAll(app, page =>
        {
            app.Run.Frames(1);
            var labels = app
                .Run.World.Root.Find("Kept")!
                .AllBelow<Label>()
                .Where(label => label.On && label.Text.Length > 0)
                .ToList();
            Assert.All(labels, label => Assert.DoesNotContain('_', label.Text));
            foreach (var label in labels)
                Assert.True(
                    label.Lines.Sum(line => line.Height) <= label.Box.Size.Y + 1,
                    $"{page}: '{label.Text}' is too long"
                );
            isEnglish |= labels.Exists(label => label.Text == "Welcome");
        });
        Assert.Equal(language == "xx", isEnglish);
    }

    [Fact]
    public void An_open_page_follows_the_theme()
    {
        using var app = new AppRun(profile: DeviceProfile.PhoneShort);
        var day = Seen();
        app.Run.ChangeSystemSettings(dark: true);
        app.Run.ChangeSystemSettings(dark: false);
        Assert.Equal(day, Seen());

        app.Started();
        foreach (
            var open in (Action[])
                [
                    () => AppRun.Get<IKivoAppController>().ShowPrivacyPreferences(),
                    () => AppRun.Get<KivoZendesk>().ShowHelpCenter(0),
                ]
        )
        {
            List<byte[]> looks = [];
            foreach (var dark in (bool[])[true, false])
            {
                app.Run.ChangeSystemSettings(dark: dark);
                open();
                looks.Add(Seen());
                app.Run.ChangeSystemSettings(dark: !dark);
                looks.Add(Seen());
                app.Run.Back();
            }
            Assert.NotEqual(looks[0], looks[1]);
            Assert.Equal(looks[0], looks[3]);
            Assert.Equal(looks[1], looks[2]);
        }

        byte[] Seen()
        {
            app.Run.Frames(1);
            using var seen = app.Run.World.Renderer.TakePicture(375, 667);
            return seen.ToPng();
        }
    }

    [Fact]
    public void The_help_page_uses_the_name_of_the_undo_button()
    {
        static JsonElement Read(string path) =>
            JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "assets", path))).RootElement;
        foreach (var pages in Read("data/device/texts.json").EnumerateObject())
        {
            var button = Read($"texts/{pages.Name}.json")
                .GetProperty("LocalizationList")
                .EnumerateArray()
                .First(text => text.GetProperty("Key").GetString() == "game_screen_undo");
            Assert.Contains(button.GetProperty("Value").GetString()!, pages.Value.GetProperty("help_text").GetString());
        }
    }

    private static void ShowAll(AppRun app, Action<string> look)
    {
        app.Run.Frames(1);
        look("consent");
        app.Started();
        app.Run.Until(() => app.Journal.Contains("ads started"));
        AppRun.Get<IKivoAppController>().ShowPrivacyPreferences();
        look("records");
        app.Run.Back();
        AppRun.Get<KivoZendesk>().ShowHelpCenter(0);
        look("help");
        app.Run.Back();

        var ads = AppRun.Get<AdsManager>();
        ads.IsInterstitialEnable = ads.IsRewardedEnable = true;
        ads.ShowInterstitial("test");
        app.Run.Seconds(2.5);
        look("advert");
        app.Run.Seconds(3);
        look("advert-close");
        app.Tap("Advert/Safe/Close");
        app.Run.Seconds(1);
        ads.ShowRewardedVideo("test");
        app.Run.Seconds(2);
        look("pause");
    }
}
