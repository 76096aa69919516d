using System.Diagnostics.CodeAnalysis;
using KivoChess.Chess;
using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>The round in progress.</summary>
[KivoSerializerContainer(1, classId: 1, containerVersion: 1)]
public sealed class GameSave
{
    public GameSave() { }

    /// <summary>A copy without what older versions kept here.</summary>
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

    /// <summary>Null for the standard position.</summary>
    [KivoSerializerField(1)] public string? StartingFen { get; set; }

    /// <summary>Both sides' moves in order. A list that cannot be one of moves is refused, so that a damaged file counts as damaged.</summary>
    [KivoSerializerField(2), AllowNull]
    public List<SerializedMove> Moves
    {
        get;
        set => field = value is null ? []
            : value.TrueForAll(move => move is { StartRawValue: >= 0 and < 64, EndRawValue: >= 0 and < 64 }) ? value
            : throw new InvalidDataException("A saved move leads off the board.");
    } = [];

    // Versions before the match had a record of its own kept these three here; now they are written as 0.
    [KivoSerializerField(3)] public DifficultyType DifficultyType { get; set; }
    [KivoSerializerField(4)] public byte BotAvatarId { get; set; }

    /// <summary>The screen from which the round was started, for statistics.</summary>
    [KivoSerializerField(5)] public string? StartPlacement { get; set; }
    [KivoSerializerField(6)] public int UndoCount { get; set; }
    [KivoSerializerField(7)] public int TimeInSeconds { get; set; }
    [KivoSerializerField(8)] public GameMode GameMode { get; set; }

    /// <summary>-1 in every game.</summary>
    [KivoSerializerField(9)] public int ManualIndex { get; set; }

    /// <summary>-1 outside levels and challenges.</summary>
    [KivoSerializerField(10)] public int Level { get; set; }

    /// <summary>What configured the game: "default", a version number, or "empty".</summary>
    [KivoSerializerField(11)] public string? Balance { get; set; }

    public override string ToString() =>
        $"\nStartingFen: {StartingFen}\nMoves: {string.Concat(Moves.Select(move => $"\n{move}"))}\nStartPlacement: {StartPlacement}\n"
        + $"UndoCount: {UndoCount}\nTimeInSeconds: {TimeInSeconds}\nManualIndex: {ManualIndex}\nLevel: {Level}\nBalance: {Balance}";
}
