using System.Diagnostics.CodeAnalysis;

namespace KivoChess.Formats;

/// <summary>Awards of a player, as saved by the user-profile service.</summary>
[KivoSerializerContainer(3, classId: 6, containerVersion: 1)]
public sealed class UserAwardsResponseModel
{
    [KivoSerializerField(1), AllowNull]
    public UserAwardsResponseAwardModel[] Awards
    {
        get => field ??= [];
        set;
    }

    /// <summary>
    /// Number that clients send back with the next request, so that the service returns awards only after a change.
    /// </summary>
    [KivoSerializerField(2)]
    public long Timestamp { get; set; }
}

[KivoSerializerClass(9)]
public sealed class UserAwardsResponseAwardModel
{
    [KivoSerializerField(1)]
    public uint Id { get; set; }

    /// <summary>Origin of the award, such as "dc" for the monthly cups of the daily challenge.</summary>
    [KivoSerializerField(2), AllowNull]
    public string Type
    {
        get => field ??= "";
        set;
    }

    /// <summary>In seconds since 1970.</summary>
    [KivoSerializerField(3)]
    public ulong ObtainedAt { get; set; }
}

/// <summary>Awards that a player has won, sent to the service. Its response lists those that it has accepted.</summary>
[KivoSerializerContainer(4, classId: 7, containerVersion: 1)]
public sealed class UserClaimedAwardsModel
{
    [KivoSerializerField(1), AllowNull]
    public UserClaimedAwardModel[] Awards
    {
        get => field ??= [];
        set;
    }
}

[KivoSerializerClass(11)]
public sealed class UserClaimedAwardModel
{
    [KivoSerializerField(1)]
    public uint Id { get; set; }

    /// <summary>In seconds since 1970.</summary>
    [KivoSerializerField(2)]
    public ulong ObtainedAt { get; set; }
}
