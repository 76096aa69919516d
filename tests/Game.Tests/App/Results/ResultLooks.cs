/*
 * Wins a one-round match with a mate on d8 and takes pictures while the result appears and after
 * it has settled.
 */
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Game.Tests.Match;

namespace KivoChess.Game.Tests.Results;

public sealed class ResultLooks
{
    [Theory]
    [InlineData("phone-short", "en", false)]
    public void A_match_won(string device, string language, bool dark)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        var player = new MatchPlayer(run);
        run.Until(() => run.Scene == "Menu");
        MatchPlayer.Service<StartNewModeGameCommand>().StartNewGame(1, new(1, "test", "6k1/5ppp/2p5/1p2b3/8/1P3N2/P4PPP/3R2K1 w - - 0 1"));
        run.Until(() => run.Scene == "Game" && player.MayMove);
        run.Seconds(0.5);
        player.Move(new(ChessSquare.D1, ChessSquare.D8));
        // Either the move waits for confirmation or it has already ended the game, so the wait
        // must accept both.
        run.Until(() => MatchPlayer.IsToConfirm || !player.Board.HasGameStarted);
        if (MatchPlayer.IsToConfirm) run.Tap("Answers/Confirm");
        run.Until(() => run.Shown<WinScreenView>());
        // Twelve pictures, 11 frames apart, cover the first 121 frames of the result.
        for (var i = 0; i < 12; i++)
        {
            run.Picture($"result-{i}");
            run.Frames(11);
        }
        run.Seconds(3);
        run.Picture($"result-{device}-{language}{(dark ? "-dark" : "")}");
    }
}
