namespace KivoChess.Chess;

/// <summary>A square and the piece on it, if any.</summary>
public readonly record struct ChessSpace(ChessSquare Square, ChessPiece? Piece);
