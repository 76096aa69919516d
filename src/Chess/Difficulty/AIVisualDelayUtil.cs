namespace KivoChess.Chess;

/// <summary>How long the opponent seems to think, in seconds. The more it has lost, the longer.</summary>
public static class AIVisualDelayUtil
{
    public const float TutorialDelay = 1;

    // How likely the delays of 1, 2, 3 … seconds are, up to a value of the pieces that the player has captured.
    private static readonly (int Material, float[] Weights)[] _delays =
    [
        (16, [0, 0.3f, 0.3f, 0.2f, 0.1f, 0.1f]),
        (25, [0, 0.15f, 0.2f, 0.3f, 0.2f, 0.15f]),
        (int.MaxValue, [0, 0.1f, 0.1f, 0.3f, 0.2f, 0.3f]),
    ];

    public static float GetDelay(int material, Random random) => GetDelay(material, random.NextSingle());

    /// <summary>The delay for a roll between 0 and 1.</summary>
    public static float GetDelay(int material, float roll)
    {
        var weights = _delays.First(delay => material <= delay.Material).Weights;
        var (seconds, sum) = (1, weights[0]);
        while (sum < roll && seconds < weights.Length)
            sum += weights[seconds++];
        return seconds;
    }
}
