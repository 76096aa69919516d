using KivoChess.Chess;
using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>What the player has won and unlocked.</summary>
[KivoSerializerContainer(8, classId: 9, containerVersion: 1)]
public sealed class ProgressSave
{
    private static readonly int _difficultyCount = Enum.GetValues<DifficultyType>().Length;

    /// <summary>Matches won, by <see cref="DifficultyType"/>. A shorter list is filled up, so that every difficulty has its place.</summary>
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

    /// <summary>All lower ones are unlocked too.</summary>
    [KivoSerializerField(2)] public DifficultyType HighestDifficultyUnlocked { get; set; } = DifficultyType.Easy;
}
