/*
 * Checks that EncryptedPrefsDataProvider passes keys and values to another store only in encrypted
 * form. The test reads the inner store directly to see what was written there.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class EncryptedPrefsDataProviderTests : IDisposable
{
    private readonly string _home = Directory.CreateTempSubdirectory("kivochess").FullName;
    private readonly Files _files;

    public EncryptedPrefsDataProviderTests() => _files = new Files(_home);

    public void Dispose()
    {
        _files.Dispose();
        Directory.Delete(_home, recursive: true);
    }

    [Fact]
    public void Encrypted_settings_hide_keys_and_values()
    {
        var settings = new BinaryFileDataProvider(_files, new Log(), Path.Combine(_home, "typed"));
        var aes = new AesCryptoProvider("correct horse");
        var store = new EncryptedPrefsDataProvider(settings, new GeneralJsonProvider(), aes);

        store.SetValue("sound", true);

        // The key is found by encrypting its name again, and the value is the encrypted text
        // "True".
        Assert.Equal("NxBHyo62Cg96Lr2jOhiZXg==", settings.GetValue(aes.GetEncryptedString("sound"), ""));
        Assert.True(store.GetValue("sound", false));
        store.SetValue("sound", "");
        // An empty text reads back as the caller's default, as a missing value does.
        Assert.Equal("default", store.GetValue("sound", "default"));
        store.Delete<string>("sound");
        Assert.False(store.HasKey<string>("sound"));
    }
}
