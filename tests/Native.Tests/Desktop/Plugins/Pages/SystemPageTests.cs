/*
 * Opens the pages above the game one after another and checks their pictures, translations, theme
 * and wording. ShowAll walks through a fixed sequence from consent to the pause for a rewarded
 * advert and calls back with a name while each page is visible. The picture test compares images
 * in that callback, and CheckTexts inspects the labels there. The theme test opens its pages
 * itself, and the wording test only reads the text files without starting the app.
 */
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
            // The phone is compared on every page, but the tablet only on consent, help and pause.
            if (device == "phone" || page is "consent" or "help" or "pause")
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
        CheckTexts(DeviceProfile.PhoneShort, language);
        CheckTexts(DeviceProfile.Tablet, language);
    }

    [Fact]
    public void An_open_page_follows_the_theme()
    {
        using var app = new AppRun(profile: DeviceProfile.PhoneShort);
        var day = Seen();
        // Before the start, a change to dark and back must give exactly the same picture as at
        // first, so nothing of the dark look may stay behind.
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
            // Each round opens the page in one theme and then switches while it is open. The
            // pictures are: 0 opened dark, 1 switched to light, 2 opened light, 3 switched to
            // dark. So 0 must equal 3, and 1 must equal 2.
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
            // One frame has to pass before the picture, so that the last change is drawn.
            app.Run.Frames(1);
            using var seen = app.Run.World.Renderer.TakePicture(375, 667);
            return seen.ToPng();
        }
    }

    [Fact]
    public void Pages_use_the_names_that_players_know_from_the_game()
    {
        (string Page, string Game)[] names =
        [
            ("help_title", "settings_help"),
            ("help_moves", "board_setup_possible_moves"),
            ("help_captures", "board_setup_current_attacks"),
            ("help_next", "board_setup_moves_with_attack_capability"),
            ("help_danger", "board_setup_moves_under_threat"),
            ("help_attacked", "board_setup_current_threats"),
            ("help_last", "board_setup_last_move_title"),
            ("help_choose", "settings_board"),
            ("help_mate", "win_screen_subtitle_checkmate"),
            ("help_stalemate", "win_screen_subtitle_stalemate"),
            ("help_material", "win_screen_subtitle_insufficient_material"),
            ("help_repetition", "win_screen_subtitle_threefold_repetition"),
            ("help_fifty", "win_screen_subtitle_rule"),
            ("help_undo", "game_screen_undo"),
            ("help_question_text", "game_screen_undo"),
            ("help_continue_text", "common_continue"),
            ("records_title", "common_privacy_preferences"),
            ("privacy_title", "settings_privacy_rights"),
        ];
        // Each property of the file is a language, and its name also selects the game's own text
        // file. A language without such a file makes the test fail.
        foreach (var pages in Read("data/device/texts.json").EnumerateObject())
        {
            var game = Read($"texts/{pages.Name}.json")
                .GetProperty("LocalizationList")
                .EnumerateArray()
                .ToDictionary(
                    text => text.GetProperty("Key").GetString()!,
                    text => text.GetProperty("Value").GetString()!
                );
            // The game's term only has to occur within the page's text, so a page may use it
            // inside a longer sentence. The comparison is case-sensitive.
            Assert.All(names, name => Assert.Contains(game[name.Game], pages.Value.GetProperty(name.Page).GetString()));
        }

        static JsonElement Read(string path) =>
            JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "assets", path))).RootElement;
    }

    private static void CheckTexts(DeviceProfile profile, string language)
    {
        using var app = new AppRun(ads: true, profile: profile, options: new() { Language = language, Dark = true });
        // This is set as soon as one page shows the label "Welcome", and it is checked only after
        // all pages have been seen.
        var isEnglish = false;
        ShowAll(app, page =>
        {
            app.Run.Frames(1);
            var labels = app
                .Run.World.Root.Find("Kept")!
                .AllBelow<Label>()
                .Where(label => label.On && label.Text.Length > 0)
                .ToList();
            // Text keys such as help_title contain underscores, so an underscore in a label points
            // to a key shown in place of its text.
            Assert.All(labels, label => Assert.DoesNotContain('_', label.Text));
            // The heights of the wrapped lines are added up and may exceed the box by one unit at
            // most. In a box of height 40, lines of 41 pass and lines of 42 fail.
            foreach (var label in labels)
                Assert.True(
                    label.Lines.Sum(line => line.Height) <= label.Box.Size.Y + 1,
                    $"{page}: '{label.Text}' is too long"
                );
            isEnglish |= labels.Exists(label => label.Text == "Welcome");
        });
        // Only the unknown language "xx" must fall back to English. In a real language, an English
        // "Welcome" means that the translation was not used.
        Assert.Equal(language == "xx", isEnglish);
    }

    /// <summary>
    /// The order matters: consent is visible only before Started, and the adverts need the "ads
    /// started" entry in the journal. Each page is closed before the next one opens.
    /// </summary>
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
        // Both kinds of advert are switched on before they are requested below.
        ads.IsInterstitialEnable = ads.IsRewardedEnable = true;
        ads.ShowInterstitial("test");
        // The advert is looked at after 2.5 seconds and again after 5.5, when its close button is
        // expected. The button is tapped only after that.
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
