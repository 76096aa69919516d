using KivoChess.Chess;
using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>Saved wins and unlocked difficulties of the player.</summary>
[KivoSerializerContainer(8, classId: 9, containerVersion: 1)]
public sealed class ProgressSave
{
    private static readonly int _difficultyCount = Enum.GetValues<DifficultyType>().Length;

    /// <summary>Number of won matches for each <see cref="DifficultyType"/>. Missing entries are added as 0.</summary>
    [KivoSerializerField(1)]
    public int[] WinsPerDifficulty
    {
        get;
        set
        {
            field = new int[Math.Max(_difficultyCount, value?.Length ?? 0)];
            value?.CopyTo(field, 0);
        }
    } = new int[_difficultyCount];

    /// <summary>All lower difficulties are unlocked too.</summary>
    [KivoSerializerField(2)]
    public DifficultyType HighestDifficultyUnlocked { get; set; } = DifficultyType.Easy;
}
