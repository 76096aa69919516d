namespace KivoChess.Ui;

/// <summary>Finds the best file for a language of the device.</summary>
public static class LocalizationFileSelector
{
    /// <summary>Ways in which the language of a file can match the language of the device, best first.</summary>
    private static readonly Func<LocalizationLanguage, LocalizationLanguage, bool>[] _matchTiers =
    [
        (file, device) => file.Equals(device),
        (file, device) => AreSameAndNotEmpty(file.Code, device.Code) && AreSameAndNotEmpty(file.Script, device.Script),
        (file, device) =>
            AreSameAndNotEmpty(file.Code, device.Code) && AreSameAndNotEmpty(file.Country, device.Country),
        (file, device) =>
            AreSameAndNotEmpty(file.Code, device.Code)
            && string.IsNullOrEmpty(file.Country)
            && string.IsNullOrEmpty(file.Script),
        (file, device) => AreSameAndNotEmpty(file.Code, device.Code),
    ];

    /// <summary>
    /// Returns the matching file for each entry of <see cref="_matchTiers"/>. If several files match, the last one is
    /// returned.
    /// </summary>
    public static ILocalizationFile?[] SelectPreferredFiles(LocalizationLanguage device, List<ILocalizationFile> files)
    {
        var wanted = device.ToLowerCase();
        var found = new ILocalizationFile?[_matchTiers.Length];
        foreach (var file in files)
        {
            foreach (var language in file.Languages)
            {
                var tier = Array.FindIndex(_matchTiers, suits => suits(language, wanted));
                if (tier >= 0)
                    found[tier] = file;
            }
        }
        return found;
    }

    public static ILocalizationFile? SelectPreferredFile(LocalizationLanguage device, List<ILocalizationFile> files) =>
        Array.Find(SelectPreferredFiles(device, files), file => file is not null);

    private static bool AreSameAndNotEmpty(string? one, string? other) => !string.IsNullOrEmpty(one) && one == other;
}
