using System.Diagnostics.CodeAnalysis;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>Configuration of the challenges mode, with one entry for each challenge.</summary>
[KivoSerializerContainer(11, classId: 12, containerVersion: 1)]
public sealed class ChallengesData
{
    /// <summary>Version of the configuration, or -1 for the one that is shipped with the game.</summary>
    [KivoSerializerField(1), Authored]
    public int Version { get; set; }

    [KivoSerializerField(2), Authored, AllowNull]
    public List<ChallengeData> ChallengesConfiguration
    {
        get;
        set =>
            field =
                value?.Contains(null!) != true
                    ? value ?? []
                    : throw new InvalidDataException("A challenge is missing in the list.");
    } = [];
}

[KivoSerializerContainer(12, classId: 13, containerVersion: 1)]
public sealed class ChallengeData
{
    [KivoSerializerField(1), Authored]
    public byte BotDifficulty { get; set; }

    [KivoSerializerField(2), Authored]
    public string? ChallengeFen { get; set; }
}
