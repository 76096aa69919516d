using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>All that the board knows about the round being played. Where the pieces stand is the game's own business.</summary>
public sealed class BoardState(KivoChessMatch match, KivoChessGame round)
{
    public KivoChessMatch Match { get; } = match;
    public KivoChessGame Round { get; } = round;
    public ChessGame Game { get; } = round.ChessGame;

    /// <summary>The same game once more, keeping score for statistics.</summary>
    public ChessGameScoring Score { get; } = round.StartFromFen ? new(round.ChessGame.ChessPosition) : new();

    /// <summary>From the first turn until the result is announced.</summary>
    public bool HasStarted { get; set; }

    /// <summary>The side whose turn the board shows. The game's own turn is ahead of it while a move is shown and confirmed.</summary>
    public ChessColor Turn { get; set; } = round.ChessGame.PlayerTurn;

    /// <summary>Where the piece stands that the player has picked, or from where it is on its way.</summary>
    public ChessSquare? Selected { get; set; }

    /// <summary>A pawn's step to the last row, shown but not made yet: the player chooses what it becomes.</summary>
    public ChessMove? Promotion { get; set; }

    /// <summary>What the game waits for on the screen.</summary>
    public AwaitedAnimation? AwaitedAnimation { get; set; }

    public Routine? Thinking { get; set; }

    /// <summary>Held while the opponent thinks and moves.</summary>
    public IDisposable? OpponentTurnLock { get; set; }

    /// <summary>Held from the end of the round until someone shows the result and ends all locks.</summary>
    public IDisposable? ResultLock { get; set; }

    /// <summary>Whoever shows the result has heard of it.</summary>
    public bool IsResultReported { get; set; }

    /// <summary>Moves of this turn whose check the player has seen, and taken back.</summary>
    public HashSet<ChessMove> MovesWithShownCheck { get; } = [];

    /// <summary>How long the round has been played since it was opened.</summary>
    public double Seconds { get; set; }
}
