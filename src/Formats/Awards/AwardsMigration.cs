/*
 * Pairs the name-based award ids of an older release with numeric ones: clients send the names,
 * and the response returns a number beside its name.
 */
using System.Diagnostics.CodeAnalysis;

namespace KivoChess.Formats;

/// <summary>Requests the new ids of awards from an older release, which used names instead of numbers.</summary>
[KivoSerializerContainer(6, classId: 12, containerVersion: 1)]
public sealed class AwardsMigrationRequestModel
{
    [KivoSerializerField(1), AllowNull]
    public string[] LegacyAwardIds
    {
        // A null that was set or never filled in becomes a stored empty array on first read, so
        // callers need no null check.
        get => field ??= [];
        set;
    }
}

[KivoSerializerContainer(7, classId: 14, containerVersion: 1)]
public sealed class AwardsMigrationResponseModel
{
    [KivoSerializerField(1), AllowNull]
    public AwardsMigrationResponseAwardModel[] Awards
    {
        get => field ??= [];
        set;
    }
}

[KivoSerializerClass(13)]
public sealed class AwardsMigrationResponseAwardModel
{
    [KivoSerializerField(1)]
    public uint AwardId { get; set; }

    [KivoSerializerField(2), AllowNull]
    public string LegacyAwardId
    {
        get => field ??= "";
        set;
    }
}
