/*
 * Plays whole matches through the real screens and checks the labels, the services and the saved
 * data. Each test starts a run and lets a match player make moves in it. Scenes, animations and
 * the opponent take time, so the tests wait for a condition with Until before they read a result.
 * Services are requested when they are needed, because a restart comes in the middle of one test.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;
using static KivoChess.Players.MatchPlayer;

namespace KivoChess.Game.Tests;

public sealed class GameControllerTests
{
    /// <summary>
    /// The black king on g8 is shut in by its own pawns on f7, g7 and h7, so the rook mates on d8.
    /// </summary>
    private const string MateInOne = "6k1/5ppp/8/8/8/8/5PPP/3R2K1 w - - 0 1";
    private static readonly ChessMove _mate = new(ChessSquare.D1, ChessSquare.D8);

    [Fact]
    public void A_match_continues_until_one_side_has_enough_wins()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        // The match starts at 0:1, and two wins are needed. The first mate makes it 1:1, which
        // ends only the round; the second makes it 2:1 and ends the match.
        player.StartFrom(MateInOne, won: 0, lost: 1, toWin: 2);
        player.Move(_mate);
        run.Until(() => player.IsOver);
        run.Back(); // the back key must not close a result
        run.Seconds(0.5);
        Assert.Equal("1", run.Find<Label>("RoundEnd/Safe/Room/Content/Head/Score/Digits/Player").Text);
        Assert.Equal("Round won!", run.Find<Label>("RoundEnd/Safe/Room/Content/Head/Title").Text);
        Assert.Equal("Next round", run.Find<Label>("RoundEnd/Safe/Continue/Face/Text").Text);

        // The next round starts from the initial position, against a slightly stronger opponent.
        run.Tap("RoundEnd/Safe/Continue");
        // The end of loading alone is not enough: the player must also be allowed to move before
        // the new position is read.
        run.Until(() => !SceneHelper.IsSceneLoading && player.MayMove);
        Assert.Equal(new ChessPosition().FEN, player.Game.ChessPosition.FEN);
        Assert.Equal(7, ((ChessGameAI)player.Game).Level.Difficulty);
        Assert.Equal(
            ("1", "1"),
            (run.Find<Label>("Score/Digits/Player").Text, run.Find<Label>("Score/Digits/Bot").Text)
        );

        player.Leave();
        // The second round is replaced by the mate in one, so that the test need not play a full
        // game from the initial position.
        player.GoOnWith(MateInOne);
        player.Move(_mate);
        run.Until(() => player.IsOver);
        Assert.Equal(
            ("2", "1"),
            (
                run.Find<Label>("Result/Safe/Body/Content/Score/Digits/Player").Text,
                run.Find<Label>("Result/Safe/Body/Content/Score/Digits/Bot").Text
            )
        );
        Assert.Equal("You won!", run.Find<Label>("Result/Safe/Body/Content/Title").Text);
        Assert.True(Service<ProgressProvider>().IsDifficultyUnlocked(DifficultyType.Medium));
        // The window about the new difficulty covers the result, so it has to be refused before
        // the button below it can be tapped.
        run.Until(run.Shown<DifficultyUnlockedWindow>);
        run.Tap("DifficultyUnlocked/Frame/Card/Refuse");
        run.Tap("Result/Safe/Body/Content/Main");
        run.Until(() => run.Scene == "Menu");
        // A finished match must leave neither a match nor a game behind that could be continued.
        Assert.Null(Service<MatchSaveProvider>().LoadMatch());
        Assert.Null(Service<GameSaveProvider>().LoadGame());
    }

    /// <summary>
    /// In the first position a7 is the only square for the white king, and Black can then mate with
    /// the queen on b7. In the second, the king takes the last pawn and only the kings remain. In
    /// the third, the queen on c7 covers a7, b7 and b8 without giving check, so Black has no move.
    /// </summary>
    [Theory]
    [InlineData("K7/8/2k5/1q6/8/8/8/8 w - - 0 1", ChessSquare.A8, ChessSquare.A7, "Round lost", "Checkmate", 0, 1, 0)]
    [InlineData(
        "8/8/8/8/4k3/8/3pK3/8 w - - 0 1",
        ChessSquare.E2,
        ChessSquare.D2,
        "Draw",
        "Insufficient material",
        0,
        0,
        1
    )]
    [InlineData("k7/8/8/1K6/8/8/8/2Q5 w - - 0 1", ChessSquare.C1, ChessSquare.C7, "Draw", "Stalemate", 0, 0, 1)]
    public void A_round_can_be_lost_or_drawn(
        string position,
        ChessSquare from,
        ChessSquare to,
        string title,
        string reason,
        int won,
        int lost,
        int drawn
    )
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFrom(position, difficulty: DifficultyType.Medium);
        player.Move(new(from, to));
        player.Confirm();
        run.Until(() => player.IsOver);
        run.Seconds(0.2);
        Assert.Equal((title, reason), (run.Find<Label>("Head/Title").Text, run.Find<Label>("Head/Subtitle").Text));
        // The score of the match must agree with the title: a loss counts for the computer, and a
        // draw counts for neither side.
        var score = Service<GameManager>().Match!.GameScore;
        Assert.Equal((won, lost, drawn), (score.PlayerWins, score.BotWins, score.DrawsCount));
    }

    /// <summary>
    /// Compares the position, the number of captured pieces and the opponent's avatar before and
    /// after leaving. The game is continued twice, first from the menu of the same run and then
    /// after a restart, where everything has to come from the save.
    /// </summary>
    [Fact]
    public void A_game_continues_where_it_was_left_also_after_a_restart()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        for (var i = 0; i < 5; i++)
            player.Move();
        run.Until(() => player.MayMove);
        var (position, captured) = (player.Game.ChessPosition.FEN, run.World.All<DestroyedPiece>().Count());
        var opponent = Service<AvatarsProvider>().BotIndex;

        player.Leave();
        player.StartFromMenu("Sheet/Continue");
        Assert.Equal(position, player.Game.ChessPosition.FEN);

        // A move that waits for its confirmation is not saved.
        player.Move(player.Game.AllAvailableMoves()[0]);
        run.Until(() => IsToConfirm);
        run.Restart();
        player.StartFromMenu("Sheet/Continue");
        Assert.Equal(position, player.Game.ChessPosition.FEN);
        Assert.Equal(
            (captured, opponent),
            (run.World.All<DestroyedPiece>().Count(), Service<AvatarsProvider>().BotIndex)
        );
        // One more move shows that the restored game can be played and not only displayed.
        player.Move();
    }

    [Fact]
    public void A_new_match_starts_even_if_its_difficulty_is_locked_again()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        // Expert is set directly and the start is requested without the menu, so no screen can
        // correct the choice. The match has to fall back to Easy.
        Service<DifficultyProvider>().SetType(DifficultyType.Expert, 0);
        Service<GameModeController>().RequestGameStart(new DefaultGameData(GameMode.Default));
        run.Until(() => new MatchPlayer(run).MayMove);
        Assert.Equal(DifficultyType.Easy, Service<GameManager>().Match!.DifficultyType);
    }

    /// <summary>
    /// The position has three rows instead of eight. The level and the balance are kept, but the
    /// start position is replaced: by the initial one in a normal game, and by a different one
    /// among the challenges.
    /// </summary>
    [Theory]
    [InlineData(NewModesType.Off, true)]
    [InlineData(NewModesType.Challenges, false)]
    public void A_level_starts_even_if_its_position_cannot_be_read(NewModesType type, bool isStandard)
    {
        using var run = MatchPlayer.Start(type);
        Service<GameModeController>()
            .RequestGameStart(new DefaultGameData(GameMode.Default, new(4, "12", "8/8/8 w - - 0 1")));
        run.Until(() => run.Scene == "Game");
        var round = Service<GameManager>().Game!;
        Assert.Equal((4, "12", isStandard), (round.Level, round.Balance, round.StartingFEN == new ChessPosition().FEN));
        run.Until(() => new MatchPlayer(run).MayMove);
    }

    [Fact]
    public void The_board_is_in_its_place_after_a_rotation_and_in_a_mirrored_layout()
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet);
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        CheckPlace();
        run.Rotate();
        CheckPlace();
        run.ChangeSystemSettings(language: "ar");
        CheckPlace();
        player.Move();

        void CheckPlace()
        {
            // A short wait lets the new layout take effect. The centre of the field must then lie
            // at the origin of the world, whatever the orientation or the direction of the
            // language.
            run.Seconds(0.1);
            var field = run.World.First<GameScreenVc>()!.FieldRoot.FieldRect;
            Assert.True(Vector2.Transform(field.Rect.Center, field.ToWorld).Length() < 0.01f);
        }
    }

    [Fact]
    public void Each_undo_reverses_one_turn_until_no_undoes_are_left()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        for (var i = 0; i < 5; i++)
            player.Move();
        run.Until(() => player.MayMove);
        // Five turns make ten moves, and each undo takes back the player's move and the reply. The
        // count of moves therefore goes 8, 6, 4 while the undoes left go 2, 1, 0 and the saved
        // number of used ones goes 1, 2, 3. The double tap must use up only one undo.
        for (var left = 2; left >= 0; left--)
        {
            run.TapTwice("TakeBack/Undo");
            Assert.Equal(left, Service<GameProfileManager>().UndoCount);
            Assert.Equal(2 * (left + 2), player.Game.MoveCount);
            Assert.Equal(3 - left, Service<GameSaveProvider>().LoadGame()!.UndoCount);
        }
        Assert.False(run.Find<Box>("TakeBack/Undo/Face/Count").Active);
        // Without any undoes left, a tap must not change the game, so four moves remain.
        run.Tap("TakeBack/Undo");
        Assert.Equal(4, player.Game.MoveCount);
    }

    /// <summary>
    /// The level is one above the number of finished ones: 7 finished levels lead to level 8. A
    /// strength of 0 marks the case that has no expected strength and is checked by its start
    /// position instead.
    /// </summary>
    [Theory]
    [InlineData(NewModesType.Levels, 0, 1, 6)]
    [InlineData(NewModesType.Levels, 7, 8, 8)]
    [InlineData(NewModesType.Challenges, 0, 1, 0)]
    public void Players_get_the_next_level_or_challenge(NewModesType type, int finished, int level, int strength)
    {
        using var run = MatchPlayer.Start(type);
        Service<GameProfileManager>().TotalSuccessLevels = finished;
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        var (match, round) = (Service<GameManager>().Match!, Service<GameManager>().Game!);
        Assert.Equal((1, level, "default"), (match.ScoreToWin, round.Level, round.Balance));
        if (strength > 0)
            Assert.Equal(strength, ((ChessGameAI)player.Game).Level.Difficulty);
        else
            Assert.Equal(
                run.World.Assets.Load<ChallengesData>("data/challenges").ChallengesConfiguration[0].ChallengeFen,
                round.StartingFEN
            );
        Assert.True(run.Find<Box>("Players/Versus").ActiveInTree);
    }

    /// <summary>The result appears after an ad, which can fail to load, stop early, or end without an event.</summary>
    [Theory]
    [InlineData("None")]
    [InlineData("Refused")]
    [InlineData("NeverShown")]
    [InlineData("Silent")]
    [InlineData("BreaksOff")]
    [InlineData("EndNotTold")]
    [InlineData("EndToldTwice")]
    [InlineData("Garbled")]
    public void The_result_appears_after_every_fault_of_an_ad(string fault)
    {
        // The doubled dollar sign makes single braces plain text, so they can form the JSON, while
        // double braces insert the fault.
        using var run = MatchPlayer.Start(new() { Ads = true }, "settings", $$"""{ "ad_fault": "{{fault}}" }""");
        if (fault == "Garbled")
            run.ExpectError("JsonReaderException");
        var player = new MatchPlayer(run);
        player.StartFrom(MateInOne);
        player.Move(_mate);
        CloseAdsUntil(() => player.IsOver);
        run.Seconds(0.5);
        // An ad that fails must not leave the input locked, or the result could not be closed.
        Assert.False(Service<InputLocker>().IsLocked);
        run.Tap("RoundEnd/Safe/Continue");
        CloseAdsUntil(() => !player.IsOver && player.MayMove);

        // The condition is evaluated again and again, so an ad is closed whenever its button
        // becomes visible, both before the result and before the next round. A missing or hidden
        // button does not match the pattern and is skipped.
        void CloseAdsUntil(Func<bool> isDone) =>
            run.Until(() =>
            {
                if (run.World.Root.Find("Kept/Advert/Safe/Close") is { ActiveInTree: true } close)
                    run.Tap(close);
                return isDone();
            });
    }
}
