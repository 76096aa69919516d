namespace KivoChess.Core;

public delegate void LocalizationChangedDelegate(string languageCode);

/// <summary>
/// Knows the current language, and notifies windows and feature packages when it changes. So they need not know where
/// the texts come from.
/// </summary>
public interface ILocalizationListener
{
    event LocalizationChangedDelegate? LocalizationChanged;

    string GetLanguageCode();
    string GetDefaultLanguageCode();

    /// <summary>
    /// Returns whether the language is read from right to left. All windows are mirrored in this case.
    /// </summary>
    bool IsArabic();
}
