using System.Diagnostics.CodeAnalysis;

namespace KivoChess.Formats;

// Messages between the awards service and its clients. The format does not distinguish empty from missing values, so
// these properties return "" and empty collections for both.

/// <summary>Request for the catalogue of awards. The response can depend on the player's groups in A/B tests.</summary>
[KivoSerializerContainer(1, classId: 1, containerVersion: 1)]
public sealed class AwardsCatalogRequestModel
{
    [KivoSerializerField(1), AllowNull]
    public string[] Ab
    {
        get => field ??= [];
        set;
    }

    [KivoSerializerField(2), AllowNull]
    public string[] Content
    {
        get => field ??= [];
        set;
    }
}

[KivoSerializerContainer(2, classId: 3, containerVersion: 1)]
public sealed class AwardsCatalogResponseModel
{
    /// <summary>Addresses of the mirrors that have the pictures, each with a slash at the end.</summary>
    [KivoSerializerField(1), AllowNull]
    public string[] Cdn
    {
        get => field ??= [];
        set;
    }

    [KivoSerializerField(2), AllowNull]
    public AwardsCatalogResponseAwardModel[] Content
    {
        get => field ??= [];
        set;
    }
}

[KivoSerializerClass(4)]
public sealed class AwardsCatalogResponseAwardModel
{
    /// <summary>Folder of the award's pictures on the mirrors.</summary>
    [KivoSerializerField(1), AllowNull]
    public string Res
    {
        get => field ??= "";
        set;
    }

    /// <summary>Checksums of the thumbnail and of the full-screen picture.</summary>
    [KivoSerializerField(2), AllowNull]
    public uint[] Crc
    {
        get => field ??= [];
        set;
    }

    [KivoSerializerField(3)]
    public byte Version { get; set; }

    [KivoSerializerField(4)]
    public AwardsCatalogAwardMetaModel? Meta { get; set; }

    /// <summary>Returns the checksum of a picture, or 0 if there is none. 0 matches every picture.</summary>
    public uint GetCrc(int index) => Crc.ElementAtOrDefault(index);
}

[KivoSerializerClass(5)]
public sealed class AwardsCatalogAwardMetaModel
{
    /// <summary>0 is not a valid id.</summary>
    [KivoSerializerField(1)]
    public uint AwardId { get; set; }

    /// <summary>Set of awards of which players see only the one with the highest weight. 0 means no set.</summary>
    [KivoSerializerField(2)]
    public uint SetId { get; set; }

    [KivoSerializerField(3)]
    public short Weight { get; set; }

    /// <summary>Origin of the award: "dc" (daily challenge), "liveops" or "tournaments".</summary>
    [KivoSerializerField(4), AllowNull]
    public string Type
    {
        get => field ??= "";
        set;
    }

    /// <summary>Texts in the language of the request. "title" is the name of the award.</summary>
    [KivoSerializerField(5), AllowNull]
    public Dictionary<string, string> Localization
    {
        get => field ??= [];
        set;
    }

    /// <summary>Month and year of a monthly cup, as "dc_month" and "dc_year".</summary>
    [KivoSerializerField(6), AllowNull]
    public Dictionary<string, string> UiParams
    {
        get => field ??= [];
        set;
    }
}
