namespace KivoChess.Chess;

/// <summary>A move that was made, with everything needed to take it back and to write it down.</summary>
public readonly record struct ChessMoveHistory
{
    public ChessMove Move { get; init; }
    public ChessMoveType Type { get; init; }

    /// <summary>The piece as it stood before the move: in a promotion, the pawn.</summary>
    public ChessPiece Piece { get; init; }
    public ChessPiece? Capture { get; init; }

    /// <summary>Where the captured piece stood: in an en-passant capture beside the pawn, not in its way.</summary>
    public ChessSquare CaptureSquare { get; init; }

    public ChessPieceType PromotionType { get; init; }

    /// <summary>What notation must add to tell this piece from another one that could have made the move.</summary>
    public DisambiguatingMove Disambiguation { get; init; }

    // The state of the position before the move.
    public ChessSquare? EnPassantTarget { get; init; }
    public ChessBitBoard KingAttackers { get; init; }
    public ChessCastling Rights { get; init; }
    public uint FiftyMovesRule { get; init; }
}
