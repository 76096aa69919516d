using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// What the board has to remember during a round, such as the selected piece and running animations. The positions of
/// the pieces are in <see cref="Game"/>.
/// </summary>
public sealed class BoardState(KivoChessMatch match, KivoChessGame round)
{
    public KivoChessMatch Match { get; } = match;
    public KivoChessGame Round { get; } = round;
    public ChessGame Game { get; } = round.ChessGame;

    /// <summary>A second copy of the game, which computes scores for analytics.</summary>
    public ChessGameScoring Score { get; } = round.StartFromFen ? new(round.ChessGame.ChessPosition) : new();

    /// <summary>Whether the round is running, from its first turn until its end.</summary>
    public bool HasStarted { get; set; }

    /// <summary>
    /// The side whose turn the board shows. In <see cref="Game"/> the turn changes as soon as a move is made. Here it
    /// changes after the animation and the player's confirmation.
    /// </summary>
    public ChessColor Turn { get; set; } = round.ChessGame.PlayerTurn;

    /// <summary>The square of the selected piece. While this piece moves, the square that it has left.</summary>
    public ChessSquare? Selected { get; set; }

    public ChessSquare[] Destinations { get; set; } = [];

    /// <summary>
    /// A pawn's move to the last row, while the player chooses the new piece. It is already shown, but not yet made in
    /// <see cref="Game"/>.
    /// </summary>
    public ChessMove? Promotion { get; set; }

    /// <summary>The last animation or ad for which the round has waited. It may still be running.</summary>
    public AwaitedAnimation? AwaitedAnimation { get; set; }

    public Routine? Thinking { get; set; }

    /// <summary>The input lock while the opponent thinks and moves. Null during the player's turn.</summary>
    public IDisposable? OpponentTurnLock { get; set; }

    /// <summary>The input lock from the end of the round until its result is shown.</summary>
    public IDisposable? ResultLock { get; set; }

    /// <summary>
    /// Whether the event for the result, such as <see cref="KivoChessGameGUI.OnWin"/>, has been raised.
    /// </summary>
    public bool IsResultReported { get; set; }

    /// <summary>
    /// Moves of this turn whose check has already been announced. If the player undoes and repeats such a move, the
    /// check is not announced again.
    /// </summary>
    public HashSet<ChessMove> MovesWithShownCheck { get; } = [];

    /// <summary>Played time since the round was opened, in seconds.</summary>
    public double Seconds { get; set; }
}
