namespace KivoChess.Chess;

/// <summary>A move that was made, with all data that is needed to undo it and to write it in notation.</summary>
public readonly record struct ChessMoveHistory
{
    public ChessMove Move { get; init; }
    public ChessMoveType Type { get; init; }

    /// <summary>Piece before the move. For a promotion, this is the pawn.</summary>
    public ChessPiece Piece { get; init; }
    public ChessPiece? Capture { get; init; }

    /// <summary>Square of the captured piece. It differs from the end square only for an en passant capture.</summary>
    public ChessSquare CaptureSquare { get; init; }

    public ChessPieceType PromotionType { get; init; }

    /// <summary>What the notation must add because another piece of the same type could have made the move.</summary>
    public DisambiguatingMove Disambiguation { get; init; }

    // Data of the position before the move, which undoing the move restores.
    public ChessSquare? PreviousEnPassantTarget { get; init; }
    public ChessBitBoard PreviousAttackersToKing { get; init; }
    public ChessCastling PreviousCastlingRights { get; init; }
    public uint PreviousHalfMoveClock { get; init; }
}
