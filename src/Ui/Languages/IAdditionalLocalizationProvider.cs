namespace KivoChess.Ui;

/// <summary>Provides the texts of a feature package.</summary>
public interface IAdditionalLocalizationProvider
{
    /// <summary>Priority among all providers. The highest is searched first.</summary>
    int ProviderPriority { get; }

    /// <summary>Name of the feature, which can have several providers.</summary>
    string ProviderName { get; }

    /// <summary>Name of this provider within its feature.</summary>
    string InternalName { get; }

    bool HasAnyLanguageFile();
    void SetLanguageCode(string? languageCode);
    bool HasLanguageCode(string languageCode);
    bool TryGetValue(string key, out string value);
}
