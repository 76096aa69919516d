/*
 * Runs the game against a local GameService to check the packs it offers: their content, their
 * repair after damage and their use in the ratings dialog. The first test downloads packs itself
 * with Fetch and compares them with the shipped assets. The others start the whole game through
 * Start and wait with run.Until, because downloads finish at an unknown frame.
 */
using System.Runtime.CompilerServices;
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>Checks that the game can read the packs that the build creates.</summary>
public sealed class ServicePacksTests
{
    [Fact]
    public void Downloaded_packs_equal_those_that_ship_with_the_game()
    {
        using var service = new GameService();
        using var run = TestRun.Start(world => service.For(world));
        var assets = run.World.Assets;

        var texts = assets.Open(Fetch("rate_us_loc")).First<LocalizationTextFiles>()!;
        var shipped = assets.Load<LocalizationRichFiles>("texts/languages");
        // Compares the order of the languages as well as their codes.
        Assert.Equal(shipped.Files.Select(file => file.LanguageCode), texts.Files.Select(file => file.LanguageCode));
        Assert.All(texts.Files, file =>
            Assert.Contains("rate_us_title", System.Text.Encoding.UTF8.GetString(((ILocalizationTextFile)file).File))
        );

        // Any problem that the parser reports fails the test at once, even if it could continue.
        using var balance = new KPKPackageParser(problem => Assert.Fail(problem.ToString()));
        Assert.True(balance.Initialize(Fetch("ab_newmodes_pack")));
        Assert.Equal(
            assets.Load<LevelsData>("data/levels").LevelsConfiguration.Select(level => level.BotDifficulty),
            Record<LevelsData>("levelsBalance").LevelsConfiguration.Select(level => level.BotDifficulty)
        );
        Assert.Equal(
            assets
                .Load<ChallengesData>("data/challenges")
                .ChallengesConfiguration.Select(challenge => (challenge.BotDifficulty, challenge.ChallengeFen)),
            Record<ChallengesData>("challengesBalance")
                .ChallengesConfiguration.Select(challenge => (challenge.BotDifficulty, challenge.ChallengeFen))
        );

        // Entries are found by the hash of their name, so a wrong name gives no bytes. May only be
        // called after balance is initialized.
        T Record<T>(string name)
            where T : class =>
            KivoChessSerializer.TryDeserialize<T>(
                balance.ResourceBytes(HashValue.Hash(name))!,
                out var record,
                out var problem
            )
                ? record
                : throw problem;

        byte[] Fetch(string name)
        {
            using var client = new HttpClient { BaseAddress = service.Address };
            // Two dollar signs make single braces literal, so "rate_us_loc" gives
            // {"rate_us_loc":""}.
            using var question = new StringContent($$"""{"{{name}}":""}""");
            using var answer = Wait(client.PostAsync("content/api/v2/content", question));
            // The answer is a list, and Single fails unless it holds exactly one offer. Its url is
            // relative to the folder of files.
            var offer = Newtonsoft.Json.Linq.JArray.Parse(Wait(answer.Content.ReadAsStringAsync())).Single();
            return Wait(client.GetByteArrayAsync($"files/1/{offer["url"]}"));
        }
    }

    [Fact]
    public void Damaged_downloads_are_downloaded_again()
    {
        using var service = new GameService();
        using var run = Start(service, GameService.Online);
        MatchPlayer.SkipLesson();
        run.Tap("Consent/Safe/Page/Answers/No");
        var file = "";
        // Until the download exists, FirstOrDefault returns an empty text, whose length of 0 keeps
        // the wait going.
        run.Until(() =>
            (
                file = Directory
                    .GetFiles(run.World.Files.Home, "rate_us_loc", SearchOption.AllDirectories)
                    .FirstOrDefault("")
            ).Length > 0
        );
        var content = File.ReadAllBytes(file);
        // Inverts one block of 20 bytes about a third into the file. With 6000 bytes, 6000 / 60 is
        // 100, so bytes 2000 to 2019 change. The length stays the same, so a check of the size
        // alone would not notice.
        run.Restart(() =>
            File.WriteAllBytes(file, [.. content.Select((one, i) => i / 20 == content.Length / 60 ? (byte)~one : one)])
        );
        run.Until(() => run.Scene == "Menu");
        // Reaching the menu first shows that the damaged file does not block the start. The
        // original bytes must then return without help.
        run.Until(() => File.ReadAllBytes(file).SequenceEqual(content));
    }

    [Theory]
    [InlineData("en", "Do you like the game?")]
    [InlineData("ar", null)]
    public void The_question_about_ratings_uses_texts_and_styles_from_the_service(string language, string? title)
    {
        using var service = new GameService();
        using var run = Start(service, GameService.Online with { Language = language });
        MatchPlayer.SkipLesson();
        run.Tap("Consent/Safe/Page/Answers/Yes");
        new MatchPlayer(run).StartFromMenu();
        var ratings = MatchPlayer.Service<RateUsController>();
        // The base controller stays selected until the downloaded texts can be used, so the
        // selection is repeated on each try. Showing the dialog earlier would test the built-in
        // texts.
        run.Until(() =>
        {
            ratings.LocalizationFacade.SelectLocalizationController();
            return ratings.LocalizationFacade.CurrentController != LocalizationControllerBase.Instance;
        });
        Assert.True(ratings.ShowRateDialogForced(RateUsAnalytics.Placement.core));
        run.Seconds(1);
        run.ComparePicture($"rating-{language}");
        // Without an expected title, only the picture is compared.
        if (title is not null)
            Assert.Equal(title, run.Find<Label>("RateUs/Frame/Card/Title").Text);
        Assert.DoesNotContain(run.Lines("analytics"), line => line.Contains("download_error"));
    }

    /// <summary>
    /// The compiler fills in the name of the calling test, which is passed on. Otherwise the run
    /// would not learn which test it belongs to.
    /// </summary>
    private static TestRun Start(GameService service, WorldOptions options, [CallerMemberName] string test = "") =>
        TestRun.Start(
            world =>
            {
                // Has to happen before the app begins.
                MatchPlayer.SwitchRatingsOn(world);
                new ChessApp { Features = service.For(world) }.Begin(world);
            },
            options: options,
            test: test
        );

    /// <summary>Waits without `await`, because the test must stay on the thread of the game.</summary>
    internal static T Wait<T>(Task<T> answer) => answer.GetAwaiter().GetResult();
}
