using KivoChess.Chess;
using KivoChess.Core;

namespace KivoChess.Game;

/// <summary>A match against the computer: rounds, until one side has won enough of them.</summary>
public sealed partial class KivoChessMatch
{
    private readonly AvatarsProvider _avatarProvider = ProjectContext.GetInstance<AvatarsProvider>()!;
    private readonly DifficultyProvider _difficultyProvider = ProjectContext.GetInstance<DifficultyProvider>()!;

    /// <summary>Round wins that end the match.</summary>
    public int ScoreToWin { get; set; }
    public GameScore GameScore { get; set; } = new();

    /// <summary>The round being played; null until the first one has begun.</summary>
    public KivoChessGame CurrentGame { get; set; } = null!;
    public GameMode GameMode { get; set; }

    // The match does not keep these: they are what the next move is played with.
    public DifficultyType DifficultyType => _difficultyProvider.SelectedType;
    public int DifficultyOffset => _difficultyProvider.DifficultyOffset;
    public int BotAvatarId => _avatarProvider.BotIndex;

    public void StartGame(KivoChessGame game) => CurrentGame = game;
}
