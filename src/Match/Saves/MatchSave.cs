/*
 * Carries a match's score, opponent and mode between `MatchSaveProvider`, which fills it from the
 * running match, and the stored record.
 */
using KivoChess.Chess;
using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>The saved state of the current match.</summary>
[KivoSerializerContainer(6, classId: 7, containerVersion: 1)]
public sealed class MatchSave
{
    /// <summary>
    /// 1 for a match that is rebuilt from a round's save.
    /// </summary>
    [KivoSerializerField(1)]
    public int WinsToEnd { get; set; }

    /// <summary>Number of rounds that were started.</summary>
    [KivoSerializerField(2)]
    public int TotalGames { get; set; }

    [KivoSerializerField(3)]
    public int AIWins { get; set; }

    [KivoSerializerField(4)]
    public int PlayerWins { get; set; }

    [KivoSerializerField(5)]
    public DifficultyType DifficultyType { get; set; }

    /// <summary>
    /// Cast to a byte on saving, so only ids from 0 to 255 survive.
    /// </summary>
    [KivoSerializerField(6)]
    public byte BotAvatarId { get; set; }

    /// <summary>
    /// `LoadMatch` replaces undefined values with `GameMode.Default`.
    /// </summary>
    [KivoSerializerField(7)]
    public GameMode GameMode { get; set; }

    [KivoSerializerField(8)]
    public int DifficultyOffset { get; set; }

    /// <summary>
    /// Added to both win counts to detect a played tutorial match: 0 + 0 + 1 is enough.
    /// </summary>
    [KivoSerializerField(9)]
    public int DrawsCount { get; set; }

    public override string ToString() =>
        $"\nWinsToEnd: {WinsToEnd} \nTotalGames: {TotalGames} \nAIWins: {AIWins} \nPlayerWins: "
        + $"{PlayerWins} \nDifficultyType: {DifficultyType} \n"
        + $"BotAvatarId: {BotAvatarId} \nGameMode: {GameMode} \nDifficultyOffset: "
        + $"{DifficultyOffset} \nDrawsCount: {DrawsCount} \n";
}
