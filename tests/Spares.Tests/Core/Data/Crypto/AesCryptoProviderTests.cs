/*
 * Checks the AES provider against known results, its padding, and the errors for bad input and
 * settings. The same password and text must give the same bytes each time, and
 * EncryptedPrefsDataProvider needs this to find its encrypted keys again.
 */
using System.Security.Cryptography;
using System.Text;
using KivoChess.Core;

namespace KivoChess.Spares.Tests;

/// <summary>The expected values were calculated with openssl.</summary>
public class AesCryptoProviderTests
{
    private const string Fox = "The quick brown fox jumps over the lazy dog";

    [Fact]
    public void A_text_is_encrypted_with_a_key_derived_from_the_password()
    {
        var aes = new AesCryptoProvider("correct horse");
        const string cipher =
            "bd5d5b7f4e6e0e7180fcda1c00a8ab1db6b25510cf54138974ca8e76fd11a7934b15ad34ebdae0097eb61681b26c6e40";

        Assert.Equal(cipher, Convert.ToHexStringLower(aes.EncryptString(Fox)));
        Assert.Equal("NxBHyo62Cg96Lr2jOhiZXg==", aes.GetEncryptedString("True"));
        // The other provider must derive the same key to read this text.
        Assert.Equal(Fox, new RijndaelCryptoProvider("correct horse").DecryptString(Convert.FromHexString(cipher)));
        // Padding adds at least one byte, so 15 bytes fill one block of 16 but 16 bytes need a
        // second block.
        Assert.Equal([16, 32], new[] { 15, 16 }.Select(length => aes.EncryptBytes(new byte[length]).Length));
        Assert.Throws<CryptographicException>(() => aes.DecryptBytes(new byte[15]));
        Assert.Throws<ArgumentNullException>(() => aes.EncryptString(""));
    }

    /// <summary>
    /// The whole message is compared, so the exception must not name a parameter, which .NET would
    /// append to it.
    /// </summary>
    [Theory]
    [InlineData("", "12345678", "null or empty password")]
    [InlineData("password", "", "null or empty salt")]
    [InlineData("password", "1234567", "The salt has fewer than 8 bytes.")]
    public void Weak_settings_of_a_crypto_provider_are_refused(string password, string salt, string message) =>
        Assert.Equal(
            message,
            Assert
                .Throws<ArgumentException>(() => new AesCryptoProvider(password, Encoding.ASCII.GetBytes(salt)))
                .Message
        );
}
