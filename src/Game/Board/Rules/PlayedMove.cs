using KivoChess.Chess;

namespace KivoChess.Game;

/// <summary>A move that stands, and what it did: for statistics.</summary>
public readonly record struct PlayedMove(ChessMoveHistory Move, bool ByPlayer, bool Check, bool Checkmate);
