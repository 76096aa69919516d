namespace KivoChess.Chess;

/// <summary>
/// The difficulty of the current game: the one the player chose, and an offset that follows how well the games go.
/// </summary>
public sealed class DifficultyProvider
{
    public DifficultyType SelectedType { get; private set; }
    public int DifficultyOffset { get; private set; }

    /// <summary>Whether a lowered difficulty must survive the start of the next challenge.</summary>
    public bool HaveDifficultyConfigurationForChallenge { get; set; }

    /// <summary>The level of the computer opponent, see <see cref="DifficultyLevel"/>.</summary>
    public int GetValue() => GetValue(SelectedType, DifficultyOffset);

    public static int GetValue(DifficultyType type, int difficultyOffset) => difficultyOffset + type switch
    {
        DifficultyType.Easy => 6,
        DifficultyType.Medium => 8,
        DifficultyType.Hard => 9,
        DifficultyType.Expert => 10,
        _ => 0,
    };

    public void SetType(DifficultyType value, int difficultyOffset)
    {
        SelectedType = value;
        DifficultyOffset = Math.Clamp(difficultyOffset, 0, GetMaxAllowedOffset(value));
    }

    /// <summary>One up after a game the player won, one down after a lost one.</summary>
    public void ChangeOffset(int delta) => SetType(SelectedType, DifficultyOffset + delta);

    public static int GetMaxAllowedOffset(DifficultyType difficultyType) => difficultyType switch
    {
        DifficultyType.Easy => 1,
        DifficultyType.Medium or DifficultyType.Hard or DifficultyType.Expert => 0,
        _ => int.MaxValue,
    };

    /// <summary>The choice that leads to an opponent's level.</summary>
    public static (DifficultyType Type, int Offset) GetGameDifficultyConfiguration(int difficulty) => difficulty switch
    {
        6 => (DifficultyType.Easy, 0),
        7 => (DifficultyType.Easy, 1),
        9 => (DifficultyType.Hard, 0),
        10 => (DifficultyType.Expert, 0),
        _ => (DifficultyType.Medium, 0),
    };

    /// <summary>Makes the next challenge one level easier, after a lost one.</summary>
    public void DecreaseGameDifficulty()
    {
        HaveDifficultyConfigurationForChallenge = true;
        if (SelectedType != DifficultyType.None && GetValue() > 6)
        {
            var (type, offset) = GetGameDifficultyConfiguration(GetValue() - 1);
            SetType(type, offset);
        }
    }
}
