/*
 * Supplies the AES step for CryptoProviderBase, which derives key and vector and passes them to
 * the overrides here. The overrides only forward to the public static methods, which
 * RijndaelCryptoProvider calls as well, so a change there affects the data of both.
 */
using System.Security.Cryptography;

namespace KivoChess.Core;

/// <summary>Encrypts with AES-256 in CBC mode and PKCS#7 padding.</summary>
public sealed class AesCryptoProvider : CryptoProviderBase
{
    public AesCryptoProvider(string password)
        : base(password) { }

    public AesCryptoProvider(string password, byte[] salt)
        : base(password, salt) { }

    public static byte[] EncryptBytes(byte[] clearData, byte[] key, byte[] iv)
    {
        using var aes = Aes.Create();
        // The key's length selects the AES variant: the 32 bytes from the base class give AES-256.
        aes.Key = key;
        return aes.EncryptCbc(clearData, iv);
    }

    /// <summary>
    /// Needs the key and vector used for encrypting; a wrong key usually fails the padding check
    /// with a CryptographicException.
    /// </summary>
    public static byte[] DecryptBytes(byte[] cipherData, byte[] key, byte[] iv)
    {
        using var aes = Aes.Create();
        aes.Key = key;
        return aes.DecryptCbc(cipherData, iv);
    }

    protected override byte[] Encrypt(byte[] clearData, byte[] key, byte[] iv) => EncryptBytes(clearData, key, iv);

    protected override byte[] Decrypt(byte[] cipherData, byte[] key, byte[] iv) => DecryptBytes(cipherData, key, iv);
}
