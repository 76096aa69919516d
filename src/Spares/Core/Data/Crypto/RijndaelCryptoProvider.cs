namespace KivoChess.Core;

/// <summary>
/// Encrypts like <see cref="AesCryptoProvider"/>, because Rijndael with blocks of 128 bits is AES. Each of them can
/// read what the other has encrypted.
/// </summary>
public sealed class RijndaelCryptoProvider : CryptoProviderBase
{
    public RijndaelCryptoProvider(string password)
        : base(password) { }

    public RijndaelCryptoProvider(string password, byte[] salt)
        : base(password, salt) { }

    protected override byte[] Encrypt(byte[] clearData, byte[] key, byte[] iv) =>
        AesCryptoProvider.EncryptBytes(clearData, key, iv);

    protected override byte[] Decrypt(byte[] cipherData, byte[] key, byte[] iv) =>
        AesCryptoProvider.DecryptBytes(cipherData, key, iv);
}
