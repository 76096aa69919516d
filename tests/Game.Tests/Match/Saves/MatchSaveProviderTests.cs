using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>
/// Saves rounds, matches and progress, and loads them in the next run. Also uses damaged files and files of earlier
/// versions.
/// </summary>
public sealed class MatchSaveProviderTests : SavesTest
{
    private GameSaveProvider Games => new(Store);
    private MatchSaveProvider Matches => new(Store);

    private static KivoChessGame NewRound()
    {
        var match = new KivoChessMatch { ScoreToWin = 3 };
        return match.CurrentGame = new(0, match, startFromFen: false) { ChessGame = new ChessGame() };
    }

    [Fact]
    public void A_match_and_its_round_continue_after_a_restart()
    {
        ProjectContext.GetInstance<DifficultyProvider>()!.SetType(DifficultyType.Easy, 1);
        var match = new KivoChessMatch
        {
            ScoreToWin = 5,
            GameMode = GameMode.LiveOps,
            BotAvatarId = 7,
        };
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
        Run.Restart();

        var score = new GameScore(Matches.LoadMatch()!);
        Assert.Equal((3, 1, 0, 1), (score.TotalGames, score.BotWins, score.PlayerWins, score.DrawsCount));
        var saved = Matches.LoadMatch()!;
        Assert.Equal(
            (5, GameMode.LiveOps, DifficultyType.Easy, 1, opponent),
            (saved.WinsToEnd, saved.GameMode, saved.DifficultyType, saved.DifficultyOffset, saved.BotAvatarId)
        );
        var game = Games.LoadGame()!;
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

    [Theory]
    [InlineData("")]
    [InlineData("00")]
    [InlineData("02010001")]
    [InlineData("010100010013000000210034")]
    public void A_damaged_save_is_ignored_and_copied_before_it_is_replaced(string damaged)
    {
        var bytes = Convert.FromHexString(damaged);
        Run.ExpectError("cannot be read and is kept as");
        foreach (var key in new[] { DataKeys.GameSave, DataKeys.MatchSave, DataKeys.ProgressSave })
            World.Files.Write(Path.Combine(Folder, key), bytes);
        Assert.True(Games.HaveGame);
        Assert.Null(Games.LoadGame());
        Assert.Null(Matches.LoadMatch());
        Assert.Equal(["game_save", "match_save", "progress_save"], Files);

        Games.SaveGame(NewRound());
        Games.SaveGame(NewRound());
        Matches.DeleteMatch();
        Store.SetValue(DataKeys.ProgressSave, new ProgressSave()); // saved without being loaded first
        Assert.Equal(
            ["game_save", "game_save.damaged1", "match_save.damaged1", "progress_save", "progress_save.damaged1"],
            Files
        );
        Assert.All(Directory.GetFiles(Folder, "*.damaged1"), kept => Assert.Equal(bytes, File.ReadAllBytes(kept)));
        Assert.Equal(3, Problems.Count);
        Assert.Empty(Games.LoadGame()!.Moves);
    }

    [Fact]
    public void A_value_that_cannot_be_saved_does_not_change_the_file()
    {
        Games.SaveGame(NewRound());
        Run.ExpectError("unexpected type");
        Store.SetValue<GameSave?>(DataKeys.GameSave, null);
        Store.SetValue(DataKeys.GameSave, "text");
        Assert.Equal(2, Problems.Count);
        Assert.NotNull(Games.LoadGame());
        Assert.Contains("GameSave", Assert.Throws<ArgumentException>(() => Store.SetValue("", new GameSave())).Message);
    }

    [Fact]
    public void A_full_disk_is_reported_once_and_the_match_continues()
    {
        Run.ExpectError(nameof(IOException));
        File.WriteAllText(Folder, "a file where the folder should be");
        for (var round = 1; round <= 3; round++)
        {
            Games.SaveGame(NewRound());
            Matches.SaveMatch(new MatchSave { TotalGames = round });
            World.Files.Finish();
            Assert.Equal(round, Matches.LoadMatch()!.TotalGames);
            Games.DeleteSave();
            Assert.False(Games.HaveGame);
        }
        World.Frame();
        Assert.Single(Problems);

        File.Delete(Folder);
        Run.Restart();
        Assert.Equal(3, Matches.LoadMatch()!.TotalGames);
        Assert.Equal(["match_save"], Files);
    }

    [Fact]
    public void A_round_without_its_match_becomes_a_match_of_one_win()
    {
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
        Assert.Equal(
            (1, DifficultyType.Hard, (byte)7, GameMode.DailyChallenge),
            (match.WinsToEnd, match.DifficultyType, match.BotAvatarId, match.GameMode)
        );
        var game = Games.LoadGame()!;
        Assert.Equal(
            (1, DifficultyType.None, (byte)0, GameMode.Default),
            (game.UndoCount, game.DifficultyType, game.BotAvatarId, game.GameMode)
        );

        // Saved rounds contain neither the difficulty nor the opponent.
        Matches.DeleteMatch();
        Games.SaveGame(NewRound());
        Matches.MigrateFromGameSave();
        match = Matches.LoadMatch()!;
        Assert.Equal(DifficultyType.Easy, match.DifficultyType);
        Assert.InRange(match.BotAvatarId, 1, 36);

        Games.DeleteSave();
        Matches.DeleteMatch();
        Matches.MigrateFromGameSave();
        Assert.Empty(Files);
    }

    [Fact]
    public void Won_matches_unlock_one_difficulty_after_another()
    {
        ProgressProvider Progress(NewModesType type = NewModesType.Off) => new(Store, new(type));
        Bound.Bind(new TutorialDataProvider(Store));

        var progress = Progress();
        Assert.True(progress.IsDifficultyUnlocked(DifficultyType.Easy));
        Assert.False(progress.IsDifficultyUnlocked(DifficultyType.Medium));
        Assert.Equal(DifficultyType.None, progress.AddWinScore(DifficultyType.Easy, -3));
        Assert.Equal(DifficultyType.Medium, progress.AddWinScore(DifficultyType.Easy, 1));
        Assert.Equal(DifficultyType.None, progress.AddWinScore(DifficultyType.Easy, 1));
        Assert.Equal(DifficultyType.Hard, Progress().AddWinScore(DifficultyType.Medium, 1));
        Assert.Equal(DifficultyType.Expert, Progress().AddWinScore(DifficultyType.Hard, 1));
        Assert.Equal(DifficultyType.None, Progress().AddWinScore(DifficultyType.Expert, 1));
        Assert.Equal([0, 2, 1, 1, 1], Store.GetValue<ProgressSave?>(DataKeys.ProgressSave, null)!.WinsPerDifficulty);

        Store.Delete<ProgressSave>(DataKeys.ProgressSave);
        Assert.Equal(DifficultyType.Easy, Progress(NewModesType.NoHints).HighestDifficultyUnlocked);
        Progress(NewModesType.Challenges);
        Assert.Equal(DifficultyType.Expert, Progress().HighestDifficultyUnlocked);
    }

    [Fact]
    public void Players_of_the_first_version_have_all_difficulties()
    {
        Store.SetValue(DataKeys.TutorialData_v1, new TutorialData { TutorialStep = 7 });
        Bound.Bind(new TutorialDataProvider(Store));
        Assert.Equal(
            DifficultyType.Expert,
            new ProgressProvider(Store, new(NewModesType.Off)).HighestDifficultyUnlocked
        );
        Assert.Equal(["progress_save", "tutorial_data_v1_1"], Files);
    }
}
