namespace KivoChess.Core;

public delegate void LocalizationChangedDelegate(string languageCode);

/// <summary>Tells windows and feature packages which language is shown, without knowing where the texts come from.</summary>
public interface ILocalizationListener
{
    event LocalizationChangedDelegate? LocalizationChanged;

    string GetLanguageCode();
    string GetDefaultLanguageCode();

    /// <summary>Whether the language is read from right to left, which mirrors every window.</summary>
    bool IsArabic();
}
