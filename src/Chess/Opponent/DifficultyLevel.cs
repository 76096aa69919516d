namespace KivoChess.Chess;

/// <summary>Strength of the computer opponent, from 0 to 10. The app uses only 6 to 10.</summary>
public readonly record struct DifficultyLevel(int Difficulty)
{
    private static readonly double[] _relativeStrengths = [-2, -1, -0.5, -0.25, 0, 0, 0.25, 0.5, 0.51, 1, 2.25];

    /// <summary>
    /// Strength as used by <see cref="ChessAI"/>: 0 is weak and 1 is strong. Some levels go beyond these bounds.
    /// </summary>
    public double RelativeStrength =>
        Difficulty >= 0 && Difficulty < _relativeStrengths.Length ? _relativeStrengths[Difficulty] : 1;
}
