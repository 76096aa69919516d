using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.Spares.Tests;

/// <summary>Checks small windows with a message or a question, and a ring that counts seconds.</summary>
public sealed class AlertWindowTests
{
    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone", "ar", true)]
    [InlineData("tablet", "en", false)]
    public void The_buttons_of_alert_question_and_loading_screen_work(string device, string language, bool dark)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);
        IWindowsManager windows = ProjectContext.Service<WindowsManager>();
        windows.AddUiSceneSettings(run.World.Assets.Load<UiSceneSettingsBase>("templates/spares/small-windows"));
        List<string> told = [];

        windows.Open<AlertController, AlertSettings>(new(), isPopup: true);
        Answer("alert", "Alert/Frame/Card/Confirm");
        windows.Open<ChoiceWindowController, ChoiceWindowSettings>(new(), isPopup: true);
        Answer("choice", "Choice/Frame/Card/Refuse");
        windows.Open<NoInternetWindowController>(isPopup: true);
        Answer("no-internet", "NoInternet/Frame/Card/Confirm");
        windows.Open<KivoLoadingScreenController, KivoLoadingScreenData>(
            new(() => told.Add("left"), () => told.Add("closed")),
            isPopup: true
        );
        Answer("loading", "LoadingScreen/Content/Safe/Back");
        Assert.Equal(["closed", "left"], told);

        void Answer(string picture, string button)
        {
            run.Seconds(0.5);
            run.ComparePicture($"{picture}-{device}-{language}");
            run.Tap(button);
            run.Seconds(0.5);
            Assert.IsType<MainMenuWindowController>(windows.GetTop());
        }
    }

    [Fact]
    public void A_countdown_pauses_while_it_is_hidden()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        List<int> seconds = [];
        var countdown = run.World.Assets.Load<ProgressBarAnimation>("spares/progress-ring").Copy();
        countdown.OnCurrentSeconds = seconds.Add;
        countdown.Play(totalSeconds: 4, startSeconds: 1);
        run.Seconds(1.5);
        countdown.Node.Active = false;
        run.Seconds(5);
        Assert.Equal([2], seconds);
        Assert.True(countdown.IsPlay);
        countdown.Node.Active = true;
        run.Seconds(5);
        Assert.Equal([2, 3, 4], seconds);
        Assert.False(countdown.IsPlay);

        countdown.Play(totalSeconds: 3, startSeconds: 5); // ends at once, because it starts after its end
        countdown.Play(totalSeconds: 0, startSeconds: 0);
        run.Seconds(3);
        Assert.Equal(3, seconds.Count);
        Assert.False(countdown.IsPlay);
    }
}
