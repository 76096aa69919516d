using System.Globalization;
using System.Security.Cryptography;
using KivoChess.Formats;
using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>
/// Lists the awards that can be won today and those that the player already has, with their pictures and with titles in
/// his language.
/// </summary>
internal sealed class AwardsCatalogue
{
    private const string TitlesFile = "data/award-titles.json";
    private const string DefaultLanguage = "en";
    private static readonly string[] _sizes = ["thumbnail", "full_screen"];

    private readonly ServiceParts _parts;
    private readonly Dictionary<string, (string Folder, uint[] Crcs)> _pictureFiles;
    private readonly Lazy<Dictionary<string, Dictionary<string, string>>> _titles;

    public AwardsCatalogue(ServiceParts parts)
    {
        _parts = parts;
        // The pictures are offered from the start, because clients with yesterday's catalogue request only pictures.
        _pictureFiles = AwardDescription.AllPictures.ToDictionary(picture => picture, OfferPictures);
        _titles = new(() =>
            JsonConvert.DeserializeObject<Dictionary<string, Dictionary<string, string>>>(
                File.ReadAllText(Path.Combine(parts.AssetsFolder, TitlesFile))
            )!
        );
    }

    public IEnumerable<int> CurrentIds => AwardIds.GetCurrent(_parts.Today, _parts.UtcNow);

    /// <param name="ownedIds">Ids of the player's awards, including those that can no longer be won.</param>
    /// <returns>The catalogue in its binary format, and a tag that changes with its content.</returns>
    public (byte[] Content, string Tag) Serialize(
        string language,
        IEnumerable<string> mirrors,
        IEnumerable<int> ownedIds
    )
    {
        var catalogue = new AwardsCatalogResponseModel
        {
            Cdn = [.. mirrors.Select(mirror => mirror + "/")],
            Content =
            [
                .. CurrentIds
                    .Union(ownedIds)
                    .Select(AwardDescription.FromId)
                    .Select(award => CreateEntry(award, language)),
            ],
        };
        var content = AwardsCatalogResponseModelGeneratedContainer.SerializeContainer(catalogue);
        return (content, Convert.ToHexStringLower(SHA256.HashData(content)[..16]));
    }

    private AwardsCatalogResponseAwardModel CreateEntry(AwardDescription award, string language)
    {
        var meta = new AwardsCatalogAwardMetaModel
        {
            AwardId = (uint)award.Id,
            SetId = (uint)award.Set,
            Weight = award.Weight,
            Type = award.Type,
        };
        if (award.Title is { } title)
            meta.Localization["title"] = GetTitle(language, title);
        if (award.Month is { } month)
        {
            meta.UiParams["dc_month"] = month.Month.ToString(CultureInfo.InvariantCulture);
            meta.UiParams["dc_year"] = month.Year.ToString(CultureInfo.InvariantCulture);
        }
        return new()
        {
            Res = _pictureFiles[award.Picture].Folder,
            Crc = _pictureFiles[award.Picture].Crcs,
            Version = 1,
            Meta = meta,
        };
    }

    /// <summary>
    /// Offers both pictures of an award in one folder, as clients expect. The folder's name contains their hashes,
    /// because clients never download the same path twice.
    /// </summary>
    private (string Folder, uint[] Crcs) OfferPictures(string picture)
    {
        Pack[] packs =
        [
            .. _sizes.Select(size =>
                _parts.Packs.Find($"award/{picture}/{size}")
                ?? throw new InvalidOperationException($"The {size} picture of the award '{picture}' is missing")
            ),
        ];
        var folder = $"award/{string.Concat(packs.Select(pack => pack.Tag[..8]))}/{picture}";
        for (var i = 0; i < packs.Length; i++)
            _parts.Packs.AddPath($"{folder}/{_sizes[i]}", packs[i].Name);
        return (folder, [.. packs.Select(pack => pack.Crc)]);
    }

    private string GetTitle(string language, string title)
    {
        var texts = _titles.Value[title];
        return texts.GetValueOrDefault(language) ?? texts[DefaultLanguage];
    }
}
