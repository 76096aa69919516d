using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Pictures of the digits from 0 to 9.</summary>
public sealed class DailyChallengeNumberSprites
{
    [Authored]
    public List<Picture> NumbersDefaultSprites { get; private set; } = [];

    [Authored]
    public List<Picture> NumbersBoldSprites { get; private set; } = [];
}
