namespace KivoChess.Chess;

/// <summary>The strength of the computer opponent, from 0 to 10. The app plays on 6 to 10.</summary>
public readonly record struct DifficultyLevel(int Difficulty)
{
    private static readonly double[] _multipliers = [-2, -1, -0.5, -0.25, 0, 0, 0.25, 0.5, 0.51, 1, 2.25];

    /// <summary>How far the raters' weights lie between their bounds; at some levels, beyond them.</summary>
    public double Multiplier => Difficulty >= 0 && Difficulty < _multipliers.Length ? _multipliers[Difficulty] : 1;
}
