using KivoChess.Native;

namespace KivoChess.Ui;

/// <summary>The languages that the player asked the device for, the most wanted first.</summary>
public interface ILanguageDetector
{
    /// <summary>Each as "zh_Hant", "zh_TW" and "zh", as far as the device says so.</summary>
    string[] GetLocalizationCodes();

    List<LocalizationLanguage> GetLanguages();
}

public sealed class LanguageDetector(IKivoUtils utils) : ILanguageDetector
{
    public List<LocalizationLanguage> GetLanguages() => [.. utils.GetDevicePreferredLanguages().Select(language => new LocalizationLanguage(language))];

    public string[] GetLocalizationCodes()
    {
        List<string> codes = [];
        foreach (var language in utils.GetDevicePreferredLanguages())
        {
            if (!string.IsNullOrEmpty(language.Script)) codes.Add($"{language.Code}_{language.Script}");
            if (!string.IsNullOrEmpty(language.Country)) codes.Add($"{language.Code}_{language.Country}");
            codes.Add(language.Code);
        }
        return [.. codes];
    }
}
