using System.Diagnostics.CodeAnalysis;

namespace KivoChess.Formats;

// What the awards service and its clients send each other. The format does not tell empty from missing, so readers get "" and
// empty collections for both.

/// <summary>Asks for the catalogue; the answer may depend on the player's A/B groups.</summary>
[KivoSerializerContainer(1, classId: 1, containerVersion: 1)]
public sealed class AwardsCatalogRequestModel
{
    [KivoSerializerField(1), AllowNull] public string[] Ab { get => field ??= []; set; }
    [KivoSerializerField(2), AllowNull] public string[] Content { get => field ??= []; set; }
}

/// <summary>Every award there is.</summary>
[KivoSerializerContainer(2, classId: 3, containerVersion: 1)]
public sealed class AwardsCatalogResponseModel
{
    /// <summary>The mirrors that have the pictures, each with its slash at the end.</summary>
    [KivoSerializerField(1), AllowNull] public string[] Cdn { get => field ??= []; set; }
    [KivoSerializerField(2), AllowNull] public AwardsCatalogResponseAwardModel[] Content { get => field ??= []; set; }
}

[KivoSerializerClass(4)]
public sealed class AwardsCatalogResponseAwardModel
{
    /// <summary>The folder of the award's pictures on the mirrors.</summary>
    [KivoSerializerField(1), AllowNull] public string Res { get => field ??= ""; set; }

    /// <summary>Of the thumbnail, then of the full-screen picture.</summary>
    [KivoSerializerField(2), AllowNull] public uint[] Crc { get => field ??= []; set; }
    [KivoSerializerField(3)] public byte Version { get; set; }
    [KivoSerializerField(4)] public AwardsCatalogAwardMetaModel? Meta { get; set; }

    /// <summary>0, which fits every picture, where the entry names none.</summary>
    public uint GetCrc(int index) => Crc.ElementAtOrDefault(index);
}

[KivoSerializerClass(5)]
public sealed class AwardsCatalogAwardMetaModel
{
    /// <summary>0 is no award.</summary>
    [KivoSerializerField(1)] public uint AwardId { get; set; }

    /// <summary>Of the awards that share a set, players see the one of the highest weight. 0: none.</summary>
    [KivoSerializerField(2)] public uint SetId { get; set; }
    [KivoSerializerField(3)] public short Weight { get; set; }

    /// <summary>Where the award comes from: "dc", "liveops" or "tournaments".</summary>
    [KivoSerializerField(4), AllowNull] public string Type { get => field ??= ""; set; }

    /// <summary>Texts in the language of the request; "title" is the award's name.</summary>
    [KivoSerializerField(5), AllowNull] public Dictionary<string, string> Localization { get => field ??= []; set; }

    /// <summary>A monthly cup says its "dc_month" and "dc_year" here.</summary>
    [KivoSerializerField(6), AllowNull] public Dictionary<string, string> UiParams { get => field ??= []; set; }
}
