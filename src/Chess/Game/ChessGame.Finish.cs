namespace KivoChess.Chess;

public partial class ChessGame
{
    private const uint FiftyMoves = 100;

    private static readonly ChessColor[] _bothPlayers = [ChessColor.White, ChessColor.Black];

    /// <summary>Result of the game, or null if the game has not finished.</summary>
    public ChessGameFinish? ChessGameFinish { get; private set; }

    /// <summary>A draw that can be claimed now, or null.</summary>
    public ChessGameFinishOption? ChessGameFinishOption { get; private set; }

    public bool HasGameFinished => ChessGameFinish is not null;

    /// <summary>
    /// Whether the side to move is in checkmate. Depends only on the position, not on <see cref="ChessGameFinish"/>.
    /// </summary>
    public bool GameIsFinishedByCheckmate => KingIsChecked && !_position.HasLegalMove();

    /// <summary>
    /// Ends the game for a reason outside the rules of movement, such as a claimed draw, a surrender or a timeout.
    /// </summary>
    public void SetGameFinished(ChessGameFinish finish) => ChessGameFinish = finish;

    /// <summary>Checks whether the rules end the game in this position. Returns the result, or null.</summary>
    public ChessGameFinish? CheckIfGameHasFinished()
    {
        CheckIfGameFinishedByOption();
        return ChessGameFinish = FindFinish(_position, CountTimesReached(_position)) ?? ChessGameFinish;
    }

    public ChessGameFinishOption? CheckIfGameFinishedByOption()
    {
        if (_position.HalfMoveClock >= FiftyMoves)
            ChessGameFinishOption = new(ChessGameFinishOptionType.FiftyMoveRule, _bothPlayers);
        else if (CountTimesReached(_position) is 3 or 4)
            ChessGameFinishOption = new(ChessGameFinishOptionType.ThreeFoldsRepetition, _bothPlayers);
        return ChessGameFinishOption;
    }

    /// <summary>Returns a draw that the side to move can claim now or with its next move, or null.</summary>
    public ChessGameFinishOptionWithMove? SearchForPossibleChessFinishByOption(ChessColor color)
    {
        var position = ChessPosition;
        foreach (var move in AllAvailableMoves())
        {
            var done = position.Execute(move);
            var repeats = CountTimesReached(position) + 1 is 3 or 4;
            position.Undo(done);
            if (repeats)
                return new(new(ChessGameFinishOptionType.ThreeFoldsRepetition, color), move);
        }
        return _position.HalfMoveClock >= FiftyMoves - 1
            ? new(new(ChessGameFinishOptionType.FiftyMoveRule, color))
            : null;
    }

    /// <summary>Returns how the rules end the game in this position, or null if the game continues.</summary>
    internal static ChessGameFinish? FindFinish(ChessPosition position, int timesReached)
    {
        if (!position.HasLegalMove())
        {
            return position.KingIsChecked
                ? new(ChessGameFinishType.Checkmate, position.PlayerTurn.Inverse())
                : new(ChessGameFinishType.Stalemate);
        }
        if (HasInsufficientMaterial(position.Board))
            return new(ChessGameFinishType.InsufficientMaterial);
        if (position.HalfMoveClock >= FiftyMoves)
            return new(ChessGameFinishType.FiftyMoveRule);
        return timesReached switch
        {
            >= 5 => new(ChessGameFinishType.FiveFoldsRepetition),
            >= 3 => new(ChessGameFinishType.ThreeFoldsRepetition),
            _ => null,
        };
    }

    /// <summary>Counts how often the side that has just moved has reached this position in the game.</summary>
    internal int CountTimesReached(ChessPosition position)
    {
        Span<char> text = stackalloc char[PositionText.MaxEPDLength];
        ReadOnlySpan<char> epd = text[..PositionText.WriteEPD(position, text)];
        var times = 0;
        foreach (var earlier in _epdHistory[(int)position.PlayerTurn.Inverse()])
        {
            if (epd.SequenceEqual(earlier))
                times++;
        }
        return times;
    }

    // Returns whether neither side can checkmate, because each has at most one knight or bishop beside its king.
    private static bool HasInsufficientMaterial(ChessBoard board)
    {
        var white = CountMinorPieces(board, ChessColor.White);
        var black = CountMinorPieces(board, ChessColor.Black);
        return white <= 1 && black <= 1 && board.OccupiedSquares.Count == 2 + white + black;
    }

    private static int CountMinorPieces(ChessBoard board, ChessColor color) =>
        (board.Bitboard(ChessPieceType.Knight, color) | board.Bitboard(ChessPieceType.Bishop, color)).Count;
}
