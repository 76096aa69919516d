namespace KivoChess.Ui;

/// <summary>Texts that a feature package brings along.</summary>
public interface IAdditionalLocalizationProvider
{
    /// <summary>The highest is asked first.</summary>
    int ProviderPriority { get; }

    /// <summary>The feature, which may have several providers.</summary>
    string ProviderName { get; }

    /// <summary>Tells a feature's providers apart.</summary>
    string InternalName { get; }

    bool HasAnyLanguageFile();
    void SetLanguageCode(string? languageCode);
    bool HasLanguageCode(string languageCode);
    bool TryGetValue(string key, out string value);
}
