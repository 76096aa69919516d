using System.Diagnostics.CodeAnalysis;

namespace KivoChess.Formats;

/// <summary>The awards that a player has, as the user-profile service knows them.</summary>
[KivoSerializerContainer(3, classId: 6, containerVersion: 1)]
public sealed class UserAwardsResponseModel
{
    [KivoSerializerField(1), AllowNull] public UserAwardsResponseAwardModel[] Awards { get => field ??= []; set; }

    /// <summary>Sent back with the next request, which is then answered only if there is news.</summary>
    [KivoSerializerField(2)] public long Timestamp { get; set; }
}

[KivoSerializerClass(9)]
public sealed class UserAwardsResponseAwardModel
{
    [KivoSerializerField(1)] public uint Id { get; set; }

    /// <summary>"dc" for a monthly cup.</summary>
    [KivoSerializerField(2), AllowNull] public string Type { get => field ??= ""; set; }

    /// <summary>Seconds since 1970.</summary>
    [KivoSerializerField(3)] public ulong ObtainedAt { get; set; }
}

/// <summary>Awards that a player won, as a message to the service; and as its answer, those that it accepted.</summary>
[KivoSerializerContainer(4, classId: 7, containerVersion: 1)]
public sealed class UserClaimedAwardsModel
{
    [KivoSerializerField(1), AllowNull] public UserClaimedAwardModel[] Awards { get => field ??= []; set; }
}

[KivoSerializerClass(11)]
public sealed class UserClaimedAwardModel
{
    [KivoSerializerField(1)] public uint Id { get; set; }

    /// <summary>Seconds since 1970.</summary>
    [KivoSerializerField(2)] public ulong ObtainedAt { get; set; }
}
