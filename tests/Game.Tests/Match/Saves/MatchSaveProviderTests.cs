/*
 * Checks that a match and its current round, which are stored in separate files, survive a restart
 * together, and that a stored round without a match gets one. Values go in through Matches and
 * Games, or directly through Store to imitate older data, and are read back through new providers.
 * MigrateFromGameSave connects the two files: it builds the match from fields of the round, and
 * does nothing if there is no round.
 */
using KivoChess.Chess;
using KivoChess.Core;

namespace KivoChess.Game.Tests;

public sealed class MatchSaveProviderTests : SavesTest
{
    [Fact]
    public void A_match_and_its_round_continue_after_a_restart()
    {
        // The match below is given no difficulty itself. The saved Easy and offset 1 come from
        // this provider.
        ProjectContext.GetInstance<DifficultyProvider>()!.SetType(DifficultyType.Easy, 1);
        var match = new KivoChessMatch
        {
            ScoreToWin = 5,
            GameMode = GameMode.LiveOps,
            BotAvatarId = 7,
        };
        // The number of games is counted separately from the results: three games, but only one
        // bot win and one draw.
        match.GameScore.IncrementTotalGames();
        match.GameScore.IncrementTotalGames();
        match.GameScore.IncrementTotalGames();
        match.GameScore.GivePointToBot();
        match.GameScore.Draw();
        var round = new KivoChessGame(0, match, startFromFen: true)
        {
            ChessGame = new ChessGame(),
            StartingFEN = "8/8/8/4k3/8/8/4P3/4K3 w - - 0 1",
            StartPlacement = "main_screen",
            UndoCount = 2,
            TimeInSeconds = 75,
            Level = 4,
            Balance = "12",
        };
        round.AddSerializedMove(new(new(ChessSquare.E2, ChessSquare.E4), ChessPieceType.Pawn));
        Matches.SaveMatch(match);
        Games.SaveGame(round);
        var opponent = match.BotAvatarId;
        // From here on, the values can only come from the files.
        Run.Restart();

        var score = new GameScore(Matches.LoadMatch()!);
        Assert.Equal((3, 1, 0, 1), (score.TotalGames, score.BotWins, score.PlayerWins, score.DrawsCount));
        var saved = Matches.LoadMatch()!;
        Assert.Equal(
            (5, GameMode.LiveOps, DifficultyType.Easy, 1, opponent),
            (saved.WinsToEnd, saved.GameMode, saved.DifficultyType, saved.DifficultyOffset, saved.BotAvatarId)
        );
        var game = Games.LoadGame()!;
        // ManualIndex was not set on the round, so -1 is its value for "none" and must not turn
        // into 0.
        Assert.Equal(
            (round.StartingFEN, "main_screen", 2, 75, 4, "12", -1),
            (
                game.StartingFen,
                game.StartPlacement,
                game.UndoCount,
                game.TimeInSeconds,
                game.Level,
                game.Balance,
                game.ManualIndex
            )
        );
        Assert.Equal(new ChessMove(ChessSquare.E2, ChessSquare.E4), Assert.Single(game.Moves).Move);

        Games.DeleteSave();
        Matches.DeleteMatch();
        Assert.False(Games.HaveGame);
        Assert.Null(Matches.LoadMatch());
        Assert.Empty(Files);
    }

    [Fact]
    public void A_round_without_its_match_becomes_a_match_of_one_win()
    {
        // Written directly, because Games.SaveGame would leave out the difficulty and the
        // opponent.
        Store.SetValue(
            DataKeys.GameSave,
            new GameSave
            {
                DifficultyType = DifficultyType.Hard,
                BotAvatarId = 7,
                GameMode = GameMode.DailyChallenge,
                UndoCount = 1,
            }
        );
        Matches.MigrateFromGameSave();
        var match = Matches.LoadMatch()!;
        // The new match needs one win, so the stored round decides it.
        Assert.Equal(
            (1, DifficultyType.Hard, (byte)7, GameMode.DailyChallenge),
            (match.WinsToEnd, match.DifficultyType, match.BotAvatarId, match.GameMode)
        );
        var game = Games.LoadGame()!;
        // The migration moves these three values: they are reset in the round, while the rest,
        // such as UndoCount, stays.
        Assert.Equal(
            (1, DifficultyType.None, (byte)0, GameMode.Default),
            (game.UndoCount, game.DifficultyType, game.BotAvatarId, game.GameMode)
        );

        // Saved rounds contain neither the difficulty nor the opponent.
        Matches.DeleteMatch();
        Games.SaveGame(NewRound());
        Matches.MigrateFromGameSave();
        match = Matches.LoadMatch()!;
        // Without stored values, the difficulty falls back to Easy and the opponent is chosen from
        // 1 to 36, both included.
        Assert.Equal(DifficultyType.Easy, match.DifficultyType);
        Assert.InRange(match.BotAvatarId, 1, 36);

        Games.DeleteSave();
        Matches.DeleteMatch();
        Matches.MigrateFromGameSave();
        // With neither file present, the migration must not create an empty match.
        Assert.Empty(Files);
    }
}
