using KivoChess.Chess;
using KivoChess.Core;

namespace KivoChess.Match;

/// <summary>Counts won matches and unlocks the difficulties one after the other.</summary>
public sealed class ProgressProvider
{
    /// <summary>Number of wins at the previous difficulty that unlock this one. Easy is always unlocked.</summary>
    private static readonly Dictionary<DifficultyType, int> _winsToUnlock = new()
    {
        [DifficultyType.Medium] = 1,
        [DifficultyType.Hard] = 1,
        [DifficultyType.Expert] = 1,
    };

    private readonly IDataProvider _dataProvider;
    private readonly ProgressSave _progressSave;

    public ProgressProvider(IDataProvider dataProvider, NewModesLevelsProvider newModes)
    {
        _dataProvider = dataProvider;
        var stored = dataProvider.GetValue<ProgressSave?>(DataKeys.ProgressSave, null);
        _progressSave = stored ?? new();
        if (stored is null)
        {
            MigrateFrom10UsingTutorial();
            Save();
        }
        if (IsRequireToUnlockAllDifficulties(newModes))
            HighestDifficultyUnlocked = DifficultyType.Expert;
    }

    public DifficultyType HighestDifficultyUnlocked
    {
        get => _progressSave.HighestDifficultyUnlocked;
        set
        {
            if (_progressSave.HighestDifficultyUnlocked == value)
                return;
            _progressSave.HighestDifficultyUnlocked = value;
            Save();
        }
    }

    public bool IsDifficultyUnlocked(DifficultyType difficulty) => difficulty <= HighestDifficultyUnlocked;

    /// <summary>
    /// Returns whether some difficulties are locked, although the player's levels or challenges mode needs all of them.
    /// </summary>
    public bool IsRequireToUnlockAllDifficulties(NewModesLevelsProvider newModes) =>
        newModes.IsNewLevelsFlow && HighestDifficultyUnlocked != DifficultyType.Expert;

    /// <summary>
    /// Adds won matches. Returns the difficulty that they unlock, or <see cref="DifficultyType.None"/>.
    /// </summary>
    public DifficultyType AddWinScore(DifficultyType difficulty, int delta)
    {
        ref var wins = ref _progressSave.WinsPerDifficulty[(int)difficulty];
        wins = Math.Max(0, wins + delta);
        Save();

        var next = difficulty + 1;
        if (IsDifficultyUnlocked(next) || !_winsToUnlock.TryGetValue(next, out var needed) || wins < needed)
            return DifficultyType.None;
        HighestDifficultyUnlocked = next;
        return next;
    }

    /// <summary>
    /// Unlocks all difficulties for players who finished the tutorial in the first release, which did not save any
    /// progress.
    /// </summary>
    private void MigrateFrom10UsingTutorial()
    {
        if (Service<TutorialDataProvider>().TutorialCompleted)
            _progressSave.HighestDifficultyUnlocked = DifficultyType.Expert;
    }

    private void Save() => _dataProvider.SetValue(DataKeys.ProgressSave, _progressSave);
}
