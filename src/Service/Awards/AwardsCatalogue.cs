using System.Globalization;
using System.Security.Cryptography;
using KivoChess.Formats;
using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>Every award that players can have today, and those that one has from earlier, in his language, with its pictures.</summary>
internal sealed class AwardsCatalogue
{
    private const string TitlesFile = "data/award-titles.json", UsualLanguage = "en";
    private static readonly string[] _pictures = ["thumbnail", "full_screen"];

    private readonly ServiceParts _parts;
    private readonly Dictionary<string, (string Folder, uint[] Crcs)> _drawings;
    private readonly Lazy<Dictionary<string, Dictionary<string, string>>> _titles;

    public AwardsCatalogue(ServiceParts parts)
    {
        _parts = parts;
        // At once: clients may still have yesterday's catalogue and ask for nothing but its pictures.
        _drawings = KnownAward.Drawings.ToDictionary(drawing => drawing, Offer);
        _titles = new(() => JsonConvert.DeserializeObject<Dictionary<string, Dictionary<string, string>>>(File.ReadAllText(Path.Combine(parts.Assets, TitlesFile)))!);
    }

    public IEnumerable<int> Ids => AwardIds.Known(_parts.Today, _parts.Utc);

    /// <param name="own">What the player has. Some can no longer be won, but he keeps them.</param>
    /// <returns>The container, and a tag that another language, day or picture changes.</returns>
    public (byte[] Content, string Tag) Write(string language, IEnumerable<string> mirrors, IEnumerable<int> own)
    {
        var catalogue = new AwardsCatalogResponseModel
        {
            Cdn = [.. mirrors.Select(mirror => mirror + "/")],
            Content = [.. Ids.Union(own).Select(KnownAward.Of).Select(award => Entry(award, language))],
        };
        var content = AwardsCatalogResponseModelGeneratedContainer.SerializeContainer(catalogue);
        return (content, Convert.ToHexStringLower(SHA256.HashData(content)[..16]));
    }

    private AwardsCatalogResponseAwardModel Entry(KnownAward award, string language)
    {
        var meta = new AwardsCatalogAwardMetaModel { AwardId = (uint)award.Id, SetId = (uint)award.Set, Weight = award.Weight, Type = award.Type };
        if (award.Title is { } title) meta.Localization["title"] = TitleIn(language, title);
        if (award.Month is { } month)
        {
            meta.UiParams["dc_month"] = month.Month.ToString(CultureInfo.InvariantCulture);
            meta.UiParams["dc_year"] = month.Year.ToString(CultureInfo.InvariantCulture);
        }
        return new() { Res = _drawings[award.Drawing].Folder, Crc = _drawings[award.Drawing].Crcs, Version = 1, Meta = meta };
    }

    /// <summary>Both pictures lie in one folder, as clients want it. Its name holds their digests, because a picture once fetched is never asked for again.</summary>
    private (string Folder, uint[] Crcs) Offer(string drawing)
    {
        Pack[] packs = [.. _pictures.Select(picture => _parts.Packs.Find($"award/{drawing}/{picture}") ?? throw new InvalidOperationException($"There is no {picture} of '{drawing}'"))];
        var folder = $"award/{string.Concat(packs.Select(pack => pack.Tag[..8]))}/{drawing}";
        for (var i = 0; i < packs.Length; i++) _parts.Packs.OfferAt($"{folder}/{_pictures[i]}", packs[i].Name);
        return (folder, [.. packs.Select(pack => pack.Crc)]);
    }

    private string TitleIn(string language, string title)
    {
        var texts = _titles.Value[title];
        return texts.GetValueOrDefault(language) ?? texts[UsualLanguage];
    }
}
