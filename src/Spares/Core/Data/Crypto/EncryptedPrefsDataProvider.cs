/*
 * Wraps another data provider, so that keys and values reach it as encrypted Base64 text. A key is
 * encrypted again for each lookup, which finds the entry only while the crypto provider gives
 * equal output for equal input. Values are first turned into text by ValueConverter and then
 * encrypted; reading reverses both steps.
 */
namespace KivoChess.Core;

/// <summary>
/// Saves values in the stored settings, with encrypted keys and values. <see cref="DeleteAll"/> also deletes all other
/// settings, because they are in the same store.
/// </summary>
public sealed class EncryptedPrefsDataProvider : IDataProvider
{
    private readonly IDataProvider _settings;
    private readonly IJsonProvider _jsonProvider;
    private readonly ICryptoProvider _cryptoProvider;

    public EncryptedPrefsDataProvider(
        IDataProvider settings,
        IJsonProvider jsonProvider,
        ICryptoProvider cryptoProvider
    )
    {
        ArgumentNullException.ThrowIfNull(jsonProvider);
        ArgumentNullException.ThrowIfNull(cryptoProvider);
        _settings = settings;
        _jsonProvider = jsonProvider;
        _cryptoProvider = cryptoProvider;
    }

    public string Encrypt(string str) => Convert.ToBase64String(_cryptoProvider.EncryptString(str));

    public string Decrypt(string encStr) => _cryptoProvider.DecryptString(Convert.FromBase64String(encStr));

    public void SetValue<T>(string key, T value)
    {
        string text = ValueConverter.ToText(value, _jsonProvider);
        // An empty text is stored as it is, because CryptoProviderBase refuses empty input.
        // GetValue recognizes it by its length and does not try to decrypt it.
        _settings.SetValue(Encrypt(key), text.Length == 0 ? "" : Encrypt(text));
    }

    public T GetValue<T>(string key, T defaultValue)
    {
        // The empty text serves as the mark for a missing key, so a missing key and a stored empty
        // text both give the default value.
        string text = _settings.GetValue(Encrypt(key), "");
        return text.Length == 0 ? defaultValue : ValueConverter.FromText<T>(Decrypt(text), _jsonProvider);
    }

    /// <summary>
    /// Values are stored as strings whatever T is, so the store must be asked for a string.
    /// </summary>
    public void Delete<T>(string key) => _settings.Delete<string>(Encrypt(key));

    public void DeleteAll() => _settings.DeleteAll();

    public bool HasKey<T>(string key) => _settings.HasKey<string>(Encrypt(key));

    public void ForceSave() => _settings.ForceSave();
}
