namespace KivoChess.Chess;

/// <summary>How a game ends, and which draws may be claimed.</summary>
public partial class ChessGame
{
    private const uint FiftyMoves = 100;

    private static readonly ChessColor[] _bothPlayers = [ChessColor.White, ChessColor.Black];

    /// <summary>The result, and none while the game goes on.</summary>
    public ChessGameFinish? ChessGameFinish { get; private set; }

    /// <summary>A draw that may be claimed now.</summary>
    public ChessGameFinishOption? ChessGameFinishOption { get; private set; }

    public bool HasGameFinished => ChessGameFinish is not null;

    /// <summary>Whether the side to move is mated, seen from the board alone.</summary>
    public bool GameIsFinishedByCheckmate => KingIsChecked && !_position.HasLegalMove();

    /// <summary>Ends the game from outside: a claimed draw, a surrender, no time left.</summary>
    public void SetGameFinished(ChessGameFinish finish) => ChessGameFinish = finish;

    /// <summary>Looks whether the rules end the game here.</summary>
    public ChessGameFinish? CheckIfGameHasFinished()
    {
        CheckIfGameFinishedByOption();
        return ChessGameFinish = FindFinish(_position, CountTimesReached(_position)) ?? ChessGameFinish;
    }

    public ChessGameFinishOption? CheckIfGameFinishedByOption()
    {
        if (_position.FiftyMovesRule >= FiftyMoves)
            ChessGameFinishOption = new(ChessGameFinishOptionType.FiftyMoveRule, _bothPlayers);
        else if (CountTimesReached(_position) is 3 or 4)
            ChessGameFinishOption = new(ChessGameFinishOptionType.ThreeFoldsRepetition, _bothPlayers);
        return ChessGameFinishOption;
    }

    /// <summary>Whether the side to move could claim a draw, if need be by its next move.</summary>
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
        return _position.FiftyMovesRule >= FiftyMoves - 1 ? new(new(ChessGameFinishOptionType.FiftyMoveRule, color)) : null;
    }

    /// <summary>How the rules end a game in a position that the side now waiting has reached so many times.</summary>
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
        if (position.FiftyMovesRule >= FiftyMoves)
            return new(ChessGameFinishType.FiftyMoveRule);
        return timesReached switch
        {
            >= 5 => new(ChessGameFinishType.FiveFoldsRepetition),
            >= 3 => new(ChessGameFinishType.ThreeFoldsRepetition),
            _ => null,
        };
    }

    /// <summary>How often the moves of the side now waiting have led to the position.</summary>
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

    // Two bare kings, one knight or bishop beside them, or one on each side.
    private static bool HasInsufficientMaterial(ChessBoard board)
    {
        var white = CountMinorPieces(board, ChessColor.White);
        var black = CountMinorPieces(board, ChessColor.Black);
        return white <= 1 && black <= 1 && board.OccupiedSquares.Count == 2 + white + black;
    }

    private static int CountMinorPieces(ChessBoard board, ChessColor color) =>
        (board.Bitboard(ChessPieceType.Knight, color) | board.Bitboard(ChessPieceType.Bishop, color)).Count;
}
