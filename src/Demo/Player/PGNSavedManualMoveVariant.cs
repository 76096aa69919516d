namespace KivoChess.Demo;

/// <summary>A saved variation, with the index of the game's move after which it begins.</summary>
public sealed record PGNSavedManualMoveVariant(int StartIndex, IReadOnlyList<string> AlgebraicNotations);
