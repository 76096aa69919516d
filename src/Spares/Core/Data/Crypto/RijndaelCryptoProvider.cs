namespace KivoChess.Core;

/// <summary>Rijndael with blocks of 128 bits, which is AES: either provider reads what the other wrote.</summary>
public sealed class RijndaelCryptoProvider : CryptoProviderBase
{
    public RijndaelCryptoProvider(string password) : base(password)
    {
    }

    public RijndaelCryptoProvider(string password, byte[] salt) : base(password, salt)
    {
    }

    protected override byte[] Encrypt(byte[] clearData, byte[] key, byte[] iv) => AesCryptoProvider.EncryptBytes(clearData, key, iv);

    protected override byte[] Decrypt(byte[] cipherData, byte[] key, byte[] iv) => AesCryptoProvider.DecryptBytes(cipherData, key, iv);
}
