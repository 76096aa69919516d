using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>
/// A match against the computer: rounds until one side has won enough of them. Its opponent stays the same if the
/// player chooses another difficulty for later matches.
/// </summary>
public sealed partial class KivoChessMatch
{
    private readonly DifficultyProvider _difficultyProvider = Service<DifficultyProvider>();

    /// <summary>
    /// Starts a match with the difficulty of a level, or with the selected one if <paramref name="level"/> is null.
    /// </summary>
    public KivoChessMatch(LevelRules? level = null)
    {
        Level = level;
        if (level is null)
            UseSelectedDifficulty();
        else
            (DifficultyType, DifficultyOffset) = DifficultyProvider.GetGameDifficultyConfiguration(level.Opponent);
    }

    /// <summary>Rules of a level of the daily challenge or a live event. Null for an ordinary match.</summary>
    public LevelRules? Level { get; }

    /// <summary>Number of rounds to win.</summary>
    public int ScoreToWin { get; set; }
    public GameScore GameScore { get; set; } = new();

    /// <summary>The current round, or null before the first one has started.</summary>
    public KivoChessGame CurrentGame { get; set; } = null!;
    public GameMode GameMode { get; set; }

    public DifficultyType DifficultyType { get; private set; }
    public int DifficultyOffset { get; private set; }

    /// <summary>Number of the opponent's avatar.</summary>
    public int BotAvatarId { get; init; }

    /// <summary>Strength of the opponent, from 6 to 10.</summary>
    public int Opponent => DifficultyProvider.GetValue(DifficultyType, DifficultyOffset);

    /// <summary>Where the match is saved.</summary>
    public SaveSlot SaveSlot => Level?.SaveSlot ?? default;

    public void StartGame(KivoChessGame game) => CurrentGame = game;

    private void UseSelectedDifficulty()
    {
        DifficultyType = _difficultyProvider.SelectedType;
        DifficultyOffset = _difficultyProvider.DifficultyOffset;
    }
}
