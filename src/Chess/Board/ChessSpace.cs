namespace KivoChess.Chess;

/// <summary>A square with what stands on it.</summary>
public readonly record struct ChessSpace(ChessSquare Square, ChessPiece? Piece);
