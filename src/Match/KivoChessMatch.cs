using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>
/// A match against the computer: rounds, until one side has won enough of them. It keeps the opponent with which it began, whatever the
/// player chooses later for other matches.
/// </summary>
public sealed partial class KivoChessMatch
{
    private readonly DifficultyProvider _difficultyProvider = Service<DifficultyProvider>();

    /// <summary>Against the opponent that has been chosen, or against that of a feature's level.</summary>
    public KivoChessMatch(LevelRules? level = null)
    {
        Level = level;
        if (level is null) UseSelectedDifficulty();
        else (DifficultyType, DifficultyOffset) = DifficultyProvider.GetGameDifficultyConfiguration(level.Opponent);
    }

    /// <summary>Null for an ordinary match.</summary>
    public LevelRules? Level { get; }

    /// <summary>Round wins that end the match.</summary>
    public int ScoreToWin { get; set; }
    public GameScore GameScore { get; set; } = new();

    /// <summary>The round being played; null until the first one has begun.</summary>
    public KivoChessGame CurrentGame { get; set; } = null!;
    public GameMode GameMode { get; set; }

    public DifficultyType DifficultyType { get; private set; }
    public int DifficultyOffset { get; private set; }

    /// <summary>The opponent's face.</summary>
    public int BotAvatarId { get; init; }

    /// <summary>The opponent's level, from 6 to 10.</summary>
    public int Opponent => DifficultyProvider.GetValue(DifficultyType, DifficultyOffset);

    /// <summary>Where it is saved.</summary>
    public LevelSlot Slot => Level?.Slot ?? default;

    public void StartGame(KivoChessGame game) => CurrentGame = game;

    private void UseSelectedDifficulty() => (DifficultyType, DifficultyOffset) = (_difficultyProvider.SelectedType, _difficultyProvider.DifficultyOffset);
}
