/*
 * Checks the data around a match: the counters of a round, the saved tutorial, the board aids and
 * their hints, the colours of the board, and the levels and challenges that come with the game.
 * The tests do not depend on each other. Those about saving build new providers on the same Store,
 * mostly after a restart, so that they read what was really written.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class MatchDataTests : SavesTest
{
    [Fact]
    public void A_round_counts_moves_time_and_captured_pieces()
    {
        var round = new KivoChessGame(40, new KivoChessMatch(), startFromFen: false) { ChessGame = new ChessGame() };
        var counted = 0;
        round.MovesCountChanged += () => counted++;
        Assert.Equal((40, 0, 1), (round.TimeInSeconds, round.PlayerMovesCount, round.PairedMovesCountAnalytics));
        // An empty move is enough, because the counters depend on the number of moves and not on
        // their content.
        for (var move = 0; move < 5; move++)
            round.AddSerializedMove(new());
        // Assigning adds to the time instead of replacing it, so 40 becomes 55 below.
        round.TimeInSeconds = 15;
        round.CapturedPieces.AddRange([
            (ChessPieceType.Rook, ChessColor.Black),
            (ChessPieceType.Pawn, ChessColor.Black),
            (ChessPieceType.Queen, ChessColor.White),
        ]);
        // Material is worked out from the captured pieces here. The black rook and pawn count 5
        // and 1, while subtracting the white queen would make the result negative.
        round.UpdateMaterial();
        Assert.Equal(
            (5, 3, 2, 3, 55, 6),
            (
                counted,
                round.PlayerMovesCount,
                round.PairedMovesCount,
                round.PairedMovesCountAnalytics,
                round.TimeInSeconds,
                round.Material
            )
        );
    }

    /// <summary>
    /// Step 6 is still inside the old tutorial and step 7 lies behind its end, so the two cases
    /// mark the border.
    /// </summary>
    [Theory]
    [InlineData(6, false)]
    [InlineData(7, true)]
    public void A_saved_tutorial_of_an_earlier_version_is_completed_after_its_last_step(byte step, bool completed)
    {
        Store.SetValue(DataKeys.TutorialData_v1, new TutorialData { TutorialStep = step });
        Assert.Equal(completed, new TutorialDataProvider(Store).TutorialCompleted);
        // Reading the old data has moved it: the file of the new key is there, and the one of the
        // old key is gone.
        Assert.Equal([DataKeys.TutorialData], Files);
        // Set by a provider that is dropped at once, so after the restart the value can come from
        // the saved file alone.
        new TutorialDataProvider(Store).TutorialCompleted = true;
        Run.Restart();
        Assert.True(new TutorialDataProvider(Store).TutorialCompleted);
    }

    [Fact]
    public void The_number_of_wins_and_the_board_aids_are_saved()
    {
        // Makes a new provider each time, which takes the saved aids or, if there are none, the
        // default for the given mode.
        HintVisualDataProvider Aids(NewModesType type = NewModesType.Off) => new(Store, new(new(type)));

        Assert.Equal(5, new GameOptionsProvider(Store).WinToFinish);
        Assert.Equal(HintVisualState.PossibleMoves, Aids(NewModesType.NoHints).HintVisualState);
        Assert.Equal((HintVisualState)591, Aids().HintVisualState);
        // Asking for defaults must not save them, or a later change of mode would find them as if
        // the player had chosen them.
        Assert.Empty(Files);

        new GameOptionsProvider(Store).SetWinsToFinish(11);
        var aids = Aids();
        List<(HintVisualState, HintVisualState)> changes = [];
        aids.HintVisualStateChanged += (previous, current) => changes.Add((previous, current));
        aids.HintVisualState = HintVisualState.LastMove;
        aids.HintVisualState = HintVisualState.LastMove;
        // One entry for two assignments: the event has the old and the new state and is left out
        // when they are equal.
        Assert.Equal([((HintVisualState)591, HintVisualState.LastMove)], changes);
        Run.Restart();
        Assert.Equal(11, new GameOptionsProvider(Store).WinToFinish);
        // NoHints alone would switch PossibleMoves on, so this shows that the saved state is used
        // instead.
        Assert.True(Aids(NewModesType.NoHints) is { LastMoveEnabled: true, PossibleMovesEnabled: false });
    }

    /// <summary>
    /// <paramref name="drawn"/> lists, for each type of hint in their order, the type that is drawn instead.
    /// </summary>
    [Theory]
    [InlineData(HintVisualState.None, "0 0 0 0 4 0 0 0 0 0 0 0 0 0 0")]
    [InlineData(HintVisualState.PossibleMoves, "0 2 2 0 4 0 2 2 2 2 10 11 0 0 0")]
    [InlineData(HintVisualState.MovesWithAttackCapability, "0 0 0 0 4 0 6 7 6 6 0 0 0 0 0")]
    [InlineData(HintVisualState.MovesUnderThreat | HintVisualState.PossibleMoves, "0 1 2 0 4 0 2 2 1 1 10 11 0 13 0")]
    [InlineData(
        HintVisualState.MovesUnderThreat | HintVisualState.AttackCapabilityDirections,
        "0 1 0 0 4 0 6 7 8 9 0 0 0 13 0"
    )]
    [InlineData(
        HintVisualState.CurrentAttacks | HintVisualState.AttackCapabilityTargets,
        "0 0 0 3 4 5 0 0 0 0 0 0 0 13 0"
    )]
    [InlineData(
        HintVisualState.ThreateningPieces | HintVisualState.CurrentThreateningPieces,
        "0 0 0 0 4 0 0 0 0 0 0 0 12 0 14"
    )]
    public void Without_other_aids_a_destination_has_the_plain_mark(HintVisualState aids, string drawn) =>
        Assert.Equal(drawn, string.Join(' ', Enum.GetValues<HintType>().Select(hint => (int)aids.Filter(hint))));

    [Fact]
    public void Both_themes_have_all_colours_of_the_board()
    {
        var colours = World.Assets.Load<ConfigsHolder>("data/configs").ColorsConfig;
        Assert.Equal(Color.Parse("#9CAEC6"), colours.BlackTileColor);
        Assert.NotEqual(colours.BlackTileColor, World.Assets.Load<ColorsConfig>("data/board-dark").BlackTileColor);

        Assert.Equal(
            colours.HintPlayerNextMoveAttackPieceColor,
            colours.GetHintPlayerNextMoveAttackPieceColor(Color.White)
        );
        var faint = new ColorsConfig { HintPlayerNextMoveAttackPieceColor = new(1, 0, 0, 0.25f) };
        // The hint has an alpha of 0.25, so a quarter of its red meets three quarters of the cyan
        // below.
        Assert.Equal(new Color(0.25f, 0.75f, 0.75f), faint.GetHintPlayerNextMoveAttackPieceColor(new(0, 1, 1, 0.5f)));
    }

    /// <summary>The tutorial names squares, which players find by these letters and numbers.</summary>
    [Theory]
    [InlineData("data/board-light")]
    [InlineData("data/board-dark")]
    public void Letters_and_numbers_can_be_read_on_every_tile(string theme)
    {
        var colours = World.Assets.Load<ColorsConfig>(theme);
        // The lower limit of 3 is strict for a middle tone: a tile of #9CAEC6 has a lightness of
        // about 0.41, so even white letters reach just 1.05 / 0.46, about 2.3, and the letters
        // must be darker.
        Assert.InRange(Contrast(colours.BlackTileColor, colours.BoardNotationBlackTileColor), 3, 21);
        Assert.InRange(Contrast(colours.WhiteTileColor, colours.BoardNotationWhiteTileColor), 3, 21);
        // These three marks share one notation colour, which therefore has to be readable on each
        // of them.
        foreach (
            var marked in (Color[])
                [colours.PlayerMovedTileStartColor, colours.PlayerMovedTileEndColor, colours.PlayerSelectedTileColor]
        )
            Assert.InRange(Contrast(marked, colours.BoardNotationSelectedColor), 3, 21);

        static double Contrast(Color one, Color other)
        {
            var (light, dark) = (Math.Max(Light(one), Light(other)), Math.Min(Light(one), Light(other)));
            return (light + 0.05) / (dark + 0.05);
        }
        // Green weighs most and blue least, as the eye sees them. The weights add up to 1, so
        // white gives 1 and black 0.
        static double Light(Color color) =>
            0.2126 * Linear(color.R) + 0.7152 * Linear(color.G) + 0.0722 * Linear(color.B);
        // Turns a stored sRGB channel from 0 to 1 into linear light, since the weights above are
        // valid for linear values. Very dark channels use the straight part of the curve.
        static double Linear(double part) => part <= 0.04045 ? part / 12.92 : Math.Pow((part + 0.055) / 1.055, 2.4);
    }

    [Fact]
    public void The_games_own_levels_and_challenges_can_be_played()
    {
        var levels = World.Assets.Load<LevelsData>("data/levels");
        var challenges = World.Assets.Load<ChallengesData>("data/challenges");
        Assert.Equal((-1, -1), (levels.Version, challenges.Version));
        Assert.All(levels.LevelsConfiguration, level => Assert.InRange(level.BotDifficulty, 6, 10));
        Assert.All(challenges.ChallengesConfiguration, challenge =>
        {
            Assert.InRange(challenge.BotDifficulty, 6, 10);
            // Setting up the game from the FEN also proves that the text can be read.
            var game = new ChessGame(ChessPosition.FromFEN(challenge.ChallengeFen!));
            Assert.Equal(ChessColor.White, game.PlayerTurn);
            Assert.False(game.KingIsChecked);
            // One piece that can move is enough; without any, the challenge would be over before
            // it began.
            Assert.Contains(Enum.GetValues<ChessSquare>(), square =>
                game.MovableForPiece(square, considerFinishCheck: true).Length > 0
            );
        });
        // Assert.All passes on an empty list, so the counts must be checked as well.
        Assert.True(challenges.ChallengesConfiguration.Count >= 10 && levels.LevelsConfiguration.Count >= 10);
    }
}
