using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Finds texts by their key, first in the main string table, then in the tables of feature packages. Notifies listeners
/// when the language changes.
/// </summary>
public abstract class LocalizationControllerBase(ILocalizationFileProvider provider) : ILocalizationController
{
    private sealed class SharedState
    {
        public LocalizationControllerBase? Controller;
    }

    private readonly AdditionalProvidersManager _additionalProviders = new();
    private bool _isInitialized;

    /// <summary>Controller that labels use, or null until the game has set it.</summary>
    public static LocalizationControllerBase? Instance
    {
        get => World.Current.Shared<SharedState>().Controller;
        set => World.Current.Shared<SharedState>().Controller = value;
    }

    public event Action? OnLanguageChange;

    /// <summary>Raised when labels have to read their texts again, although the language is the same.</summary>
    public event Action? TextComponentsUpdate;

    public virtual ILocalizationFileProvider Provider { get; } = provider;
    public virtual CultureNumberFormatter NumberFormatter { get; set; } = new(provider);

    public virtual void Initialize()
    {
        if (_isInitialized)
            return;
        _isInitialized = true;
        NumberFormatter.ConfigureCultureInfo();
        Notify(OnLanguageChange);
    }

    public virtual string GetValueByKey(string? key) => GetValueByKey(key, useAdditionalAsFallback: true);

    public string GetValueByKey(string? key, bool useAdditionalAsFallback)
    {
        if (key is null)
            return "";
        if (Provider.TryGetValue(key, out var value))
            return value;
        return useAdditionalAsFallback && _additionalProviders.TryGetValue(key, out value) ? value : "";
    }

    /// <summary>
    /// Returns a text of one feature. If the feature does not have it, the game's own texts are only searched if this
    /// is requested.
    /// </summary>
    public string GetValueByKey(string? key, string type, bool useMainAsFallback)
    {
        if (key is null)
            return "";
        if (_additionalProviders.TryGetValue(key, type, out var value))
            return value;
        return useMainAsFallback && Provider.TryGetValue(key, out value) ? value : "";
    }

    /// <summary>Returns the text whose key is the name of an enum value, or the text of any other object.</summary>
    public string GetValueByKey<T>(T key)
        where T : notnull => GetValueByKey(key.ToString());

    /// <inheritdoc cref="GetValueByKey{T}(T)"/>
    public string GetValueByKey<T>(T key, string type, bool useMainAsFallback)
        where T : notnull => GetValueByKey(key.ToString(), type, useMainAsFallback);

    public virtual void SetLanguage(string? languageCode)
    {
        if (string.IsNullOrEmpty(languageCode) || languageCode == Provider.GetActualCode())
            return;
        Provider.SetActualLocalization(languageCode);
        _additionalProviders.SetLanguageCode(languageCode);
        NumberFormatter.ConfigureCultureInfo();
        Notify(OnLanguageChange);
    }

    public void UpdateTextComponents() => Notify(TextComponentsUpdate);

    /// <summary>
    /// Adds the texts of a feature package. Returns false if the provider has no files or its name is taken.
    /// </summary>
    public bool TryAddAdditionalProvider(IAdditionalLocalizationProvider? provider) =>
        _additionalProviders.TryAdd(provider, Provider.GetLanguagesListUnique());

    public bool TryRemoveProvider(string? type) => _additionalProviders.TryRemove(type);

    public bool TryRemoveProvider(string? type, string? providerName) =>
        _additionalProviders.TryRemove(type, providerName);

    public bool HasProvider(string? type) => _additionalProviders.Has(type);

    public bool HasProvider(string? type, string? providerName) => _additionalProviders.Has(type, providerName);

    public virtual List<string> GetLanguagesList() => Provider.GetLanguagesList();

    public virtual List<string> GetLanguagesListUnique() => Provider.GetLanguagesListUnique();

    public virtual List<LocalizationLanguage> GetLanguages() => Provider.GetLanguages();

    public virtual List<LocalizationLanguage> GetLanguagesUnique() => Provider.GetLanguagesUnique();

    public virtual string GetActual() => Provider.GetActualCode();

    public virtual string GetDefault() => Provider.GetDefaultCode();

    public string GetActualFileCode() => Provider.GetActualFileCode();

    public string[] GetAllFileCodes() => Provider.GetAllFileCodes();

    public virtual bool IsExist(string language) => Provider.IsExist(language);

    public virtual bool IsArabic() => Provider.IsArabic();

    public virtual bool UseHindu => Provider.UseHindu;
    public virtual bool UseHijriCalendar => Provider.UseHijriCalendar;

    private static void Notify(Action? listeners) => World.Current.Log.Notify(listeners, static listener => listener());
}
