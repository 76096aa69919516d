/*
 * Plays a round by drawing one action per frame from a seeded generator. Play runs the loop, Act
 * turns a number into an action, and TapAMove makes legal moves likely enough for the round to
 * advance. Whenever the board is quiet, its state is compared with the game and the save. _random
 * supplies all actions and frame lengths, so a failing pair of position and seed can be repeated,
 * but one more or one fewer draw changes everything after it.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>
/// Taps anywhere at any time. The round must continue, and the visible board, the game and the saved data must agree.
/// </summary>
public class KivoChessGameGUIRandomInputTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
    /// <summary>
    /// Used both as the error that rude runs may log and as the one problem that the final check
    /// accepts.
    /// </summary>
    private const string RepairedStep = "A step of the turn has failed. The round continues.";
    private Random _random = null!;

    /// <summary>
    /// Four positions with the seeds 1 and 2 give eight rounds per test. Apart from the usual first
    /// position, they are chosen for castling, en passant and pawns close to promotion, and the
    /// last one lets Black begin.
    /// </summary>
    public static IEnumerable<object[]> Games =>
        from fen in new[]
        {
            "rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1",
            "r3k2r/pPppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/P1PBBPPP/R3K2R w KQkq - 0 1", // has many kinds of moves
            "8/PP4k1/8/3pP3/8/8/pp4K1/8 w - d6 0 1",
            "7k/1PPPP3/8/8/8/8/1pppp3/7K b - - 0 1",
        }
        from seed in Enumerable.Range(1, 2)
        select new object[] { fen, seed };

    [Theory]
    [MemberData(nameof(Games))]
    public void Random_taps_never_stop_the_round(string fen, int seed) => Play(fen, seed, rude: false);

    /// <summary>
    /// Simulates faults in other parts of the app, which end the board's locks or reset the input at the wrong moment.
    /// </summary>
    [Theory]
    [MemberData(nameof(Games))]
    public void Wrong_calls_by_other_parts_of_the_app_never_stop_the_round(string fen, int seed) =>
        Play(fen, seed, rude: true);

    private void Play(string fen, int seed, bool rude)
    {
        _random = new(seed);
        // Not certain, because a wrong call may come at a moment when it does no harm.
        if (rude)
            Run.ExpectError(RepairedStep, isCertain: false);
        Start(new ScriptedOpponent(AnyMove, fen));
        for (var i = 0; i < 2000 && Board.HasGameStarted; i++)
        {
            // Numbers from 39 up are the wrong calls, so a polite run draws only 0 to 38.
            Act(_random.Next(rude ? 44 : 39));
            Frames(1, _random.NextDouble() * 0.3);
            // In the middle of a turn the view, the game and the save may differ for good reason.
            if (!IsQuiet)
                continue;
            CheckAgreement();
            // The rude undo in Act does not refresh marks and sorting as TakeBackATurn does, so
            // looks are compared in polite runs only.
            if (!rude)
                CheckLooks();
        }
        Settle();
        // The loop can stop while the promotion choice is open, and the turn cannot end without a
        // choice.
        if (Board.State.Promotion is not null)
        {
            Board.SetPromotionWhitePiece(ChessPieceType.Queen);
            Settle();
        }
        CheckAgreement();
        Assert.All(Problems, problem => Assert.Equal(RepairedStep, problem));
    }

    // Replaces the real opponent, which would win too soon.
    private static ChessMove? AnyMove(ChessGame game)
    {
        var moves = game.AllAvailableMoves();
        // Depends on the game alone and leaves _random to the test's own thread. After 3
        // half-moves with 20 legal moves the index is 21 % 20 = 1. There must be at least one
        // legal move, because a remainder by zero throws.
        return moves[game.MoveCount * 7 % moves.Length];
    }

    private bool IsQuiet => PlayerMayAct && Board.State.Promotion is null;

    /// <summary>
    /// The width of a range is its weight: 14 numbers tap a legal move, 8 tap any square. Numbers
    /// without a matching case, such as 35 to 38, only let time pass.
    /// </summary>
    private void Act(int roll)
    {
        switch (roll)
        {
            case < 8:
                Tap((ChessSquare)_random.Next(64));
                break;
            case < 22:
                TapAMove();
                break;
            case < 24:
                // The second move comes without a frame in between, so it meets a board that is
                // still busy with the first.
                TapAMove();
                TapAMove();
                break;
            case < 27:
                Confirm.ConfirmMove();
                break;
            case < 29:
                Confirm.RejectMove();
                break;
            case 29:
                TakeBackATurn();
                break;
            // Changes only the setting. The board is told separately by number 31, so both orders
            // and long gaps occur.
            case 30:
                Confirming = !Confirming;
                break;
            case 31:
                Board.UpdateConfirm();
                break;
            case 32:
                if (!Host.IsLocked)
                    Board.SaveGame();
                break;
            case 39:
                Input.Unblock();
                break;
            case 40:
                Host.UnlockInput();
                break;
            case 41:
                Input.ResetToIdle();
                break;
            // Takes back a single half-move at any moment, without the conditions that
            // TakeBackATurn checks.
            case 42 or 43:
                Board.UndoButton();
                Board.SaveGame();
                break;
            // A choice is made only after the pawn's animation has stopped; the pattern also fails
            // if there is no animation. The upper bound is exclusive, so the piece types are 1 to
            // 4.
            case 33
            or 34 when Board.State.Promotion is not null && Board.State.AwaitedAnimation is { IsRunning: false }:
                Board.SetPromotionWhitePiece((ChessPieceType)_random.Next(1, 5));
                break;
        }
    }

    private void TapAMove()
    {
        var moves = Game.PlayerTurn.IsWhite ? Game.AllAvailableMoves() : [];
        if (moves.Length == 0)
            return;
        var move = moves[_random.Next(moves.Length)];
        // With a piece already selected, one tap on a destination completes the move. Otherwise
        // the start and the end of a random legal move are tapped.
        if (Board.SelectedPiece is { } selected && Game.MovableForPiece(selected) is { Length: > 0 } destinations)
            Tap(destinations[_random.Next(destinations.Length)]);
        else
            Tap(move.Start, move.End);
    }

    // Does the same as the undo button.
    private void TakeBackATurn()
    {
        if (Host.IsLocked || Input.State == GameInputState.PieceMovement || Round.Moves.Count < 2)
            return;
        Board.ChangeTilesColorToOriginal();
        // The shown move is not yet part of the game, so it must go before played moves are
        // undone.
        if (Confirm.IsMovePending)
            Confirm.RejectMove();
        // One undo for the opponent's half-move and one for the player's, so that the same side is
        // to move again.
        Board.UndoButton();
        Board.UndoButton();
        Board.ShowWarnings();
        Board.UpdateSorting();
        Board.SaveGame();
        Input.ResetToIdle();
    }
}
