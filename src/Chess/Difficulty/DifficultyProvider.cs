namespace KivoChess.Chess;

/// <summary>
/// Difficulty of the current game: the type that the player chose, and an offset that rises with wins and falls with
/// defeats.
/// </summary>
public sealed class DifficultyProvider
{
    public DifficultyType SelectedType { get; private set; }
    public int DifficultyOffset { get; private set; }

    /// <summary>
    /// Whether the next challenge keeps the current difficulty, because it was lowered after a defeat.
    /// </summary>
    public bool HaveDifficultyConfigurationForChallenge { get; set; }

    /// <summary>Returns the strength of the computer opponent, for <see cref="DifficultyLevel"/>.</summary>
    public int GetValue() => GetValue(SelectedType, DifficultyOffset);

    public static int GetValue(DifficultyType type, int difficultyOffset) =>
        difficultyOffset
        + type switch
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

    /// <summary>Changes the offset: by 1 after the player has won, by -1 after a defeat.</summary>
    public void ChangeOffset(int delta) => SetType(SelectedType, DifficultyOffset + delta);

    public static int GetMaxAllowedOffset(DifficultyType difficultyType) =>
        difficultyType switch
        {
            DifficultyType.Easy => 1,
            DifficultyType.Medium or DifficultyType.Hard or DifficultyType.Expert => 0,
            _ => int.MaxValue,
        };

    /// <summary>
    /// Converts the strength of the computer opponent back to a type and an offset. Returns medium for values that no
    /// type has.
    /// </summary>
    public static (DifficultyType Type, int Offset) GetGameDifficultyConfiguration(int difficulty) =>
        difficulty switch
        {
            6 => (DifficultyType.Easy, 0),
            7 => (DifficultyType.Easy, 1),
            9 => (DifficultyType.Hard, 0),
            10 => (DifficultyType.Expert, 0),
            _ => (DifficultyType.Medium, 0),
        };

    /// <summary>Makes the next challenge one level easier. Called after a lost challenge.</summary>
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
