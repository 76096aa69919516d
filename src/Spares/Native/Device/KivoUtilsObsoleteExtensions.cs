namespace KivoChess.Native;

public static class KivoUtilsObsoleteExtensions
{
    /// <summary>Both separators are always there, as in "en_US_".</summary>
    public static IReadOnlyList<string> GetPreferredLanguages(this IKivoUtils utils) =>
        [.. utils.GetDevicePreferredLanguages().Select(language => $"{language.Code}_{language.Country}_{language.Script}")];

    public static string GetLocalizationCode(this IKivoUtils utils) => utils.GetPreferredLanguages()[0];
}
