namespace KivoChess.Demo;

/// <summary>A side line that was kept: the move of the game after which it begins, and its own moves.</summary>
public sealed record PGNSavedManualMoveVariant(int StartIndex, IReadOnlyList<string> AlgebraicNotations);
