using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>The player's totals over all games.</summary>
[KivoSerializerContainer(2, classId: 3, containerVersion: 1)]
public sealed class GameProfileData
{
    /// <summary>Here a level means a whole match, and a game means one of its rounds.</summary>
    [KivoSerializerField(1)]
    public int TotalFinishedLevels;

    [KivoSerializerField(2)]
    public int TotalSuccessLevels;

    [KivoSerializerField(3)]
    public int TotalLevelAttempts;

    [KivoSerializerField(4)]
    public bool IsTutorialCompleted;

    [KivoSerializerField(5)]
    public int UndoCount;

    [KivoSerializerField(6)]
    public int EmojiAnimationIndex;

    [KivoSerializerField(7)]
    public int TotalFinishedGames;

    [KivoSerializerField(8)]
    public int TotalSuccessGames;
}
