namespace KivoChess.Formats.Tests;

// Copies of the saved game and two other records of the game, and a record with every type of field.

[KivoSerializerContainer(1, 1, 1)]
public sealed class GameSave
{
    [KivoSerializerField(1)]
    public string? StartingFen;

    [KivoSerializerField(2)]
    public List<SerializedMove> Moves = [];

    [KivoSerializerField(3)]
    public byte DifficultyType;

    [KivoSerializerField(4)]
    public byte BotAvatarId;

    [KivoSerializerField(5)]
    public string? StartPlacement;

    [KivoSerializerField(6)]
    public int UndoCount;

    [KivoSerializerField(7)]
    public int TimeInSeconds;

    [KivoSerializerField(8)]
    public int GameMode;

    [KivoSerializerField(9)]
    public int ManualIndex;

    [KivoSerializerField(10)]
    public int Level;

    [KivoSerializerField(11)]
    public string? Balance;
}

[KivoSerializerClass(2)]
public sealed class SerializedMove
{
    [KivoSerializerField(1)]
    public int StartRawValue;

    [KivoSerializerField(2)]
    public int EndRawValue;

    [KivoSerializerField(3)]
    public int PromotionType;
}

[KivoSerializerContainer(3, 4, 1)]
public sealed class HintVisualData
{
    [KivoSerializerField(1)]
    public short State = 591;
}

[KivoSerializerContainer(8, 9, 1)]
public sealed class ProgressSave
{
    [KivoSerializerField(1)]
    public int[]? WinsPerDifficulty = new int[5];

    [KivoSerializerField(2)]
    public byte HighestDifficultyUnlocked = 1;
}

public enum Mood
{
    Calm,
    Fierce = 7,
}

[KivoSerializerContainer(90, 1, 1)]
public sealed class Everything
{
    [KivoSerializerField(1)]
    public bool Flag;

    [KivoSerializerField(2)]
    public ushort Short;

    [KivoSerializerField(3)]
    public uint Int;

    [KivoSerializerField(4)]
    public long Long;

    [KivoSerializerField(5)]
    public ulong Large { get; set; }

    [KivoSerializerField(6)]
    public Mood Mood;

    [KivoSerializerField(7)]
    public byte[]? Bytes;

    [KivoSerializerField(8)]
    public Dictionary<string, string>? Texts;

    [KivoSerializerField(9)]
    public Dictionary<uint, ulong>? Numbers;

    [KivoSerializerField(10)]
    public Dictionary<int, List<Inner[]>>? Deep;

    [KivoSerializerField(11)]
    public Inner? Inner;

    [KivoSerializerField(12)]
    public string[]? Names;

    [KivoSerializerField(200)]
    public string? Last;
}

[KivoSerializerClass(2)]
public sealed class Inner
{
    [KivoSerializerField(1)]
    public string? Name;

    [KivoSerializerField(2)]
    public List<Mood>? Moods;
}

/// <summary>
/// Another version of <see cref="Everything"/>, with the same container number. Of the old fields it has only
/// <see cref="Last"/>, and it has a new one.
/// </summary>
[KivoSerializerContainer(90, 1, 1)]
public sealed class EverythingElsewhere
{
    [KivoSerializerField(200)]
    public string? Last;

    [KivoSerializerField(201)]
    public int Added = 5;
}

/// <summary>Fields of a base class, which are saved with each of its subclasses.</summary>
public abstract class Prize
{
    [KivoSerializerField(1)]
    public uint Id { get; set; }

    [KivoSerializerField(3)]
    public bool IsSeen { get; set; }
}

[KivoSerializerContainer(91, 3, 1)]
public sealed class Cup : Prize
{
    [KivoSerializerField(2)]
    public int Days { get; set; }
}
