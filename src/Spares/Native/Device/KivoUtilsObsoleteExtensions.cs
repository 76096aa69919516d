namespace KivoChess.Native;

public static class KivoUtilsObsoleteExtensions
{
    /// <summary>Returns the preferred languages as texts such as "en_US_", always with both separators.</summary>
    public static IReadOnlyList<string> GetPreferredLanguages(this IKivoUtils utils) =>
        [
            .. utils
                .GetDevicePreferredLanguages()
                .Select(language => $"{language.Code}_{language.Country}_{language.Script}"),
        ];

    public static string GetLocalizationCode(this IKivoUtils utils) => utils.GetPreferredLanguages()[0];
}
