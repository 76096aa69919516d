using System.Diagnostics.CodeAnalysis;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>Configuration of the levels mode, with one entry for each level.</summary>
[KivoSerializerContainer(9, classId: 10, containerVersion: 1)]
public sealed class LevelsData
{
    /// <summary>Version of the configuration, or -1 for the one that is shipped with the game.</summary>
    [KivoSerializerField(1), Authored]
    public int Version { get; set; }

    [KivoSerializerField(2), Authored, AllowNull]
    public List<LevelData> LevelsConfiguration
    {
        get;
        set =>
            field =
                value?.Contains(null!) != true
                    ? value ?? []
                    : throw new InvalidDataException("A level is missing in the list.");
    } = [];
}

[KivoSerializerContainer(10, classId: 11, containerVersion: 1)]
public sealed class LevelData
{
    [KivoSerializerField(1), Authored]
    public byte BotDifficulty { get; set; }
}
