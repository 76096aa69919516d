using System.Diagnostics.CodeAnalysis;
using KivoChess.Chess;
using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>The saved state of the current round.</summary>
[KivoSerializerContainer(1, classId: 1, containerVersion: 1)]
public sealed class GameSave
{
    public GameSave() { }

    /// <summary>Copies a save, but without the fields that only older releases used.</summary>
    public GameSave(GameSave other)
    {
        StartingFen = other.StartingFen;
        Moves = other.Moves;
        StartPlacement = other.StartPlacement;
        UndoCount = other.UndoCount;
        TimeInSeconds = other.TimeInSeconds;
        ManualIndex = other.ManualIndex;
        Level = other.Level;
        Balance = other.Balance;
    }

    /// <summary>
    /// Starting position in FEN, the usual text format for chess positions. Null for the standard position.
    /// </summary>
    [KivoSerializerField(1)]
    public string? StartingFen { get; set; }

    /// <summary>
    /// Moves of both sides in order. Squares outside the board are refused, so that the file counts as damaged.
    /// </summary>
    [KivoSerializerField(2), AllowNull]
    public List<SerializedMove> Moves
    {
        get;
        set =>
            field =
                value is null ? []
                : value.TrueForAll(move => move is { StartRawValue: >= 0 and < 64, EndRawValue: >= 0 and < 64 }) ? value
                : throw new InvalidDataException("A saved move leads off the board.");
    } = [];

    // Only old releases used this field, `BotAvatarId` and `GameMode`, because they did not save the match separately.
    // All three are now written as 0.
    [KivoSerializerField(3)]
    public DifficultyType DifficultyType { get; set; }

    [KivoSerializerField(4)]
    public byte BotAvatarId { get; set; }

    /// <summary>Screen from which the round was started, for analytics.</summary>
    [KivoSerializerField(5)]
    public string? StartPlacement { get; set; }

    [KivoSerializerField(6)]
    public int UndoCount { get; set; }

    [KivoSerializerField(7)]
    public int TimeInSeconds { get; set; }

    [KivoSerializerField(8)]
    public GameMode GameMode { get; set; }

    /// <summary>Always -1. Kept so that earlier versions of the game can read the saved round.</summary>
    [KivoSerializerField(9)]
    public int ManualIndex { get; set; }

    /// <summary>Number of the level or challenge, or -1 if the round belongs to neither.</summary>
    [KivoSerializerField(10)]
    public int Level { get; set; }

    /// <summary>Version of the configuration for analytics: "default", a number, or "empty".</summary>
    [KivoSerializerField(11)]
    public string? Balance { get; set; }

    public override string ToString() =>
        $"\nStartingFen: {StartingFen}\nMoves: "
        + $"{string.Concat(Moves.Select(move => $"\n{move}"))}\nStartPlacement: {StartPlacement}\n"
        + $"UndoCount: {UndoCount}\nTimeInSeconds: {TimeInSeconds}\nManualIndex: {ManualIndex}\nLevel: "
        + $"{Level}\nBalance: {Balance}";
}
