using System.Numerics;
using System.Text.Json;
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>Uses the settings and the board options by touch, and reads the reported events.</summary>
internal sealed class SettingsPlayer(TestRun run)
{
    public const string Groups = "Settings/Frame/Sheet/Safe/Groups/";
    public const string Aids = "BoardSetup/Frame/Sheet/Safe/List/Groups/";
    private int _told;

    /// <summary>Starts the app for the first time with consent to analytics, and opens the menu.</summary>
    public static TestRun Start(
        string device = "phone-short",
        string language = "en",
        bool dark = false,
        [System.Runtime.CompilerServices.CallerMemberName] string test = ""
    )
    {
        var run = TestRun.Start<ChessApp>(
            DeviceProfile.Named(device),
            options: new() { Language = language, Dark = dark },
            test: test
        );
        MatchPlayer.SkipLesson();
        run.Tap("Consent/Safe/Page/Answers/Yes");
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);
        return run;
    }

    public void OpenFromGame()
    {
        run.Tap("NavBar/Settings");
        run.Seconds(0.6);
        Assert.True(run.Shown<SettingsScreenVc>());
    }

    public void OpenFromMenu()
    {
        IWindowTransition rise = run.World.Screen.Profile.CanRotate
            ? new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.New)
            : new KivoTransition(KivoTransitionType.Forward, KivoTransitionDirection.DownToUp);
        MatchPlayer.Service<WindowsManager>().Open<SettingsScreenVc>(rise, isPopup: run.World.Screen.Profile.CanRotate);
        run.Seconds(0.6);
    }

    public void OpenAids()
    {
        run.Tap(Groups + "Game/Board");
        run.Seconds(0.6);
        Assert.True(run.Shown<SetUpTheBoardScreenVc>());
    }

    public bool IsOn(string aid) => run.Find<KivoToggle>($"{Aids}{aid}/Switch").State;

    /// <summary>Scrolls to a switch if needed, and touches it.</summary>
    public void Touch(string aid)
    {
        var (toggle, view) = (run.Find<Box>($"{Aids}{aid}/Switch"), run.Find<Box>("BoardSetup/Frame/Sheet/Safe/List"));
        for (var turns = 0; PlaceIn(toggle, view).Y < 40 - view.Size.Y || PlaceIn(toggle, view).Y > -40; turns++)
        {
            Assert.True(turns < 20, $"{aid} cannot be reached");
            run.Wheel(view, PlaceIn(toggle, view).Y > -40 ? 1 : -1);
            run.Seconds(0.6);
        }
        run.Tap(toggle);
    }

    /// <summary>Returns the actions that were reported on this screen since the last call.</summary>
    public string Told(string name)
    {
        var lines = run.Lines("analytics");
        var events = lines
            .Skip(_told)
            .Select(line => JsonDocument.Parse(line).RootElement)
            .Where(line => line.GetProperty("event").GetString() == name);
        _told = lines.Count;
        return string.Join(
            ", ",
            events.Select(line => line.GetProperty("parameters").GetProperty("action").GetString())
        );
    }

    /// <summary>
    /// Returns the position of a box relative to the upper edge of the view. Positions below the edge are negative.
    /// </summary>
    private static Vector2 PlaceIn(Box box, Box view)
    {
        Matrix3x2.Invert(view.ToWorld, out var toView);
        return Vector2.Transform(Vector2.Transform(box.Rect.Center, box.ToWorld), toView)
            - new Vector2(0, view.Rect.Top);
    }
}
