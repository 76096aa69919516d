using System.Diagnostics.CodeAnalysis;
using KivoChess.Core;

namespace KivoChess.Game;

/// <summary>The balance of the challenges game: one entry for each challenge.</summary>
[KivoSerializerContainer(11, classId: 12, containerVersion: 1)]
public sealed class ChallengesData
{
    /// <summary>-1 for the balance that ships with the game.</summary>
    [KivoSerializerField(1)] public int Version { get; set; }
    [KivoSerializerField(2), AllowNull] public List<ChallengeData> ChallengesConfiguration { get; set => field = value ?? []; } = [];
}

[KivoSerializerContainer(12, classId: 13, containerVersion: 1)]
public sealed class ChallengeData
{
    /// <summary>The level of the computer opponent.</summary>
    [KivoSerializerField(1)] public byte BotDifficulty { get; set; }

    /// <summary>The position from which the challenge starts.</summary>
    [KivoSerializerField(2)] public string? ChallengeFen { get; set; }
}
