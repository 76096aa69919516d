namespace KivoChess.Chess;

/// <summary>
/// Chooses how many seconds the computer opponent seems to think: longer when it has lost more pieces.
/// </summary>
public static class AIVisualDelayUtil
{
    public const float TutorialDelay = 1;

    // Probabilities of a delay of 1, 2, 3… seconds. `Material` is the highest total value of the pieces that the player
    // has captured for which the row applies.
    private static readonly (int Material, float[] Weights)[] _delays =
    [
        (16, [0, 0.3f, 0.3f, 0.2f, 0.1f, 0.1f]),
        (25, [0, 0.15f, 0.2f, 0.3f, 0.2f, 0.15f]),
        (int.MaxValue, [0, 0.1f, 0.1f, 0.3f, 0.2f, 0.3f]),
    ];

    public static float GetDelay(int material, Random random) => GetDelay(material, random.NextSingle());

    /// <summary>
    /// Returns the delay in seconds. <paramref name="material"/> is the total value of the pieces that the player has
    /// captured, and <paramref name="roll"/> a random number between 0 and 1.
    /// </summary>
    public static float GetDelay(int material, float roll)
    {
        var weights = _delays.First(delay => material <= delay.Material).Weights;
        var (seconds, sum) = (1, weights[0]);
        while (sum < roll && seconds < weights.Length)
            sum += weights[seconds++];
        return seconds;
    }
}
