/*
 * Compares pictures of the game screen and its windows with stored ones, for several devices,
 * languages and colour schemes. The name of a picture is built from these three, so each case has
 * its own. Positions are set up so that the wanted state is one or two taps away, and waits let
 * animations end before a picture is taken. One test compares no pictures but taps buttons after
 * the layout has changed.
 */
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

public sealed class GameScreenPictureTests
{
    /// <summary>Each side has captured something in this position.</summary>
    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone", "ar", true)]
    [InlineData("tablet", "en", false)]
    public void The_game_screen_looks_right(string device, string language, bool dark)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        var player = new MatchPlayer(run);
        // The knight takes the queen on g5 and the bishop on e7 takes the one on b4, so both sides
        // have a captured piece to show.
        player.StartFrom(
            "r4rk1/pp1bbppp/2p2n2/4p1q1/1B2P3/3P1N2/PPP2PPP/RN3RK1 w - - 0 1",
            won: 2,
            lost: 1,
            moves:
            [
                new(new(ChessSquare.F3, ChessSquare.G5), ChessPieceType.Queen),
                new(new(ChessSquare.E7, ChessSquare.B4), ChessPieceType.Queen),
            ]
        );
        var name = $"{device}-{language}{(dark ? "-dark" : "")}";
        run.ComparePicture($"game-{name}");
        // The white knight has just arrived on g5, so it can be selected.
        player.Touch(ChessSquare.G5);
        run.ComparePicture($"game-{name}-selected");
        if (device != "tablet")
            return;
        run.Rotate();
        run.Seconds(0.5);
        run.ComparePicture($"game-{name}-landscape");
    }

    /// <summary>With the old layout, the board would cover all buttons on a tablet in landscape orientation.</summary>
    [Fact]
    public void The_board_follows_a_layout_that_changes_while_the_game_opens()
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet, new() { Language = "ar" });
        run.Until(() => run.Scene == "Menu");
        run.Rotate();
        MatchPlayer.StartNewGame(run);
        // Changes the language 0, 1, 2 and 3 frames after the scene appears, to hit different
        // stages of opening. The run starts in Arabic and even passes switch to English, so each
        // pass really changes the direction.
        for (var frames = 0; frames < 4; frames++)
        {
            run.Until(() => run.Scene == "Game");
            run.Frames(frames);
            run.ChangeSystemSettings(language: frames % 2 == 0 ? "en" : "ar");
            run.Seconds(1);
            run.Tap("NavBar/Back");
            run.Until(() => run.CanTap("Sheet/Continue"));
            run.Tap("Sheet/Continue");
        }
    }

    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone", "ar", true)]
    [InlineData("tablet", "en", true)]
    public void Windows_over_the_game_look_right(string device, string language, bool dark)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        var player = new MatchPlayer(run);
        var name = $"{device}-{language}{(dark ? "-dark" : "")}";

        // The bishop on c5 attacks the king on g1. The pawn on a2 can neither block nor capture
        // it, so touching it brings up the window about the check.
        player.StartFrom("r4rk1/pp1b1ppp/2p2n2/2b5/4P3/8/PPP4P/RNB2RK1 w - - 0 1", won: 2, lost: 1);
        player.Touch(ChessSquare.A2);
        run.Seconds(0.4);
        run.ComparePicture($"check-{name}");
        // Each window is closed and given time to disappear before the next one, or it would show
        // up in the following picture.
        run.Back();
        run.Seconds(0.5);

        MatchPlayer
            .Service<GameScreenTooltipsManager>()
            .Node.Find("HintsReminderTooltip")!
            .Get<HintsReminderTooltip>()!
            .ShowAnimated();
        run.Seconds(0.4);
        run.ComparePicture($"reminder-{name}");
        run.Back();
        run.Seconds(0.5);
        run.Tap("NavBar/Back");

        player.StartFrom("5rk1/1P3ppp/8/8/8/8/5PPP/3R2K1 w - - 0 1", won: 2);
        // The pawn reaches the last row on the free square b8, so the player is asked for a piece.
        player.Touch(ChessSquare.B7);
        player.Touch(ChessSquare.B8);
        run.Until(() => player.IsAsked);
        run.Seconds(0.5);
        run.ComparePicture($"promotion-{name}");
        run.Press("Pieces/Knight");
        run.Release();
        // The wait is short on purpose: the picture has to catch the chosen piece before the
        // question gives way to the confirmation.
        run.Seconds(0.1);
        run.ComparePicture($"promotion-{name}-chosen");
        run.Until(() => MatchPlayer.IsToConfirm);
        run.Seconds(0.5);
        run.ComparePicture($"confirm-{name}");
        run.Tap("Answers/Cancel");
        run.Seconds(0.5);
        run.Tap("NavBar/Back");

        player.StartFrom("6k1/5ppp/8/8/8/8/5PPP/3R2K1 w - - 0 1", won: 1, lost: 1);
        player.Move(new(ChessSquare.D1, ChessSquare.D8));
        // The picture is taken two seconds after the mating move, while the message is showing and
        // before the end of the round covers the board.
        run.Seconds(2);
        run.ComparePicture($"checkmate-{name}");
        run.Until(() => player.IsOver);
        run.Seconds(1);
        run.ComparePicture($"round-end-{name}");

        ((IWindowsManager)MatchPlayer.Service<WindowsManager>()).Open<GameOptionsWindowController>();
        run.Seconds(1);
        run.ComparePicture($"rounds-{name}");
    }
}
