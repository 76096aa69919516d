using KivoChess.Native;

namespace KivoChess.Ui;

/// <summary>Returns the player's languages from the settings of the device, sorted by preference.</summary>
public interface ILanguageDetector
{
    /// <summary>Returns up to three codes for each language, such as "zh_Hant", "zh_TW" and "zh".</summary>
    string[] GetLocalizationCodes();

    List<LocalizationLanguage> GetLanguages();
}

public sealed class LanguageDetector(IKivoUtils utils) : ILanguageDetector
{
    public List<LocalizationLanguage> GetLanguages() =>
        [.. utils.GetDevicePreferredLanguages().Select(language => new LocalizationLanguage(language))];

    public string[] GetLocalizationCodes()
    {
        List<string> codes = [];
        foreach (var language in utils.GetDevicePreferredLanguages())
        {
            if (!string.IsNullOrEmpty(language.Script))
                codes.Add($"{language.Code}_{language.Script}");
            if (!string.IsNullOrEmpty(language.Country))
                codes.Add($"{language.Code}_{language.Country}");
            codes.Add(language.Code);
        }
        return [.. codes];
    }
}
