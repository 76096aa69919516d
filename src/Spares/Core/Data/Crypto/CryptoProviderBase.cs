/*
 * Derives a key and an initialization vector from password and salt once, in the constructor, and
 * reuses them for each call. Text is turned into UTF-8 bytes and passed to the subclass's Encrypt;
 * the Base64 methods wrap this for stores that hold text. Decrypting runs the same steps
 * backwards, so it needs the same password and salt.
 */
using System.Security.Cryptography;
using System.Text;

namespace KivoChess.Core;

/// <summary>
/// Protects saved values against casual reading and changing. Equal texts give equal bytes, because key and
/// initialization vector depend only on the password. <see cref="EncryptedPrefsDataProvider"/> needs this to find its
/// keys.
/// </summary>
public abstract class CryptoProviderBase : ICryptoProvider
{
    private const int KeyLength = 32;
    private const int VectorLength = 16;
    private const int MinSaltLength = 8;
    /// <summary>
    /// Saved data depends on this count, as it does on the hash and the key length; changing one of
    /// them makes existing data unreadable.
    /// </summary>
    private const int Iterations = 1000;

    private readonly byte[] _keyBytes;
    private readonly byte[] _iv;

    protected CryptoProviderBase(string password)
        : this(password, "Rook Pavilion"u8.ToArray()) { }

    protected CryptoProviderBase(string password, byte[] salt)
    {
        if (string.IsNullOrEmpty(password))
            throw new ArgumentException("null or empty password");
        if (salt is null or [])
            throw new ArgumentException("null or empty salt");
        if (salt.Length < MinSaltLength)
            throw new ArgumentException($"The salt has fewer than {MinSaltLength} bytes.");
        byte[] derived = Rfc2898DeriveBytes.Pbkdf2(
            password,
            salt,
            Iterations,
            HashAlgorithmName.SHA1,
            KeyLength + VectorLength
        );
        // One derivation yields 48 bytes: bytes 0 to 31 become the key, bytes 32 to 47 the vector.
        _keyBytes = derived[..KeyLength];
        _iv = derived[KeyLength..];
    }

    public virtual byte[] EncryptString(string str)
    {
        ArgumentNullException.ThrowIfNull(str);
        return EncryptBytes(Encoding.UTF8.GetBytes(str));
    }

    /// <summary>
    /// Empty input is refused, so EncryptString throws for an empty text.
    /// EncryptedPrefsDataProvider therefore handles empty values itself.
    /// </summary>
    public virtual byte[] EncryptBytes(byte[] clearBytes) =>
        Encrypt(ThrowIfEmpty(clearBytes, nameof(clearBytes)), _keyBytes, _iv);

    public virtual string DecryptString(byte[] cipherBytes) => Encoding.UTF8.GetString(DecryptBytes(cipherBytes));

    public virtual byte[] DecryptBytes(byte[] cipherBytes) =>
        Decrypt(ThrowIfEmpty(cipherBytes, nameof(cipherBytes)), _keyBytes, _iv);

    public virtual string GetEncryptedString(string clearString) => Convert.ToBase64String(EncryptString(clearString));

    public virtual string GetDecryptedString(string cipherString) =>
        DecryptString(Convert.FromBase64String(cipherString));

    protected abstract byte[] Decrypt(byte[] cipherData, byte[] key, byte[] iv);

    protected abstract byte[] Encrypt(byte[] clearData, byte[] key, byte[] iv);

    /// <summary>Returns random bytes, none of which is zero.</summary>
    public static byte[] GetSalt(byte length)
    {
        // A length below 8 gives a salt that the constructor refuses.
        byte[] salt = new byte[length];
        // The upper bound of GetInt32 is exclusive, so the bytes range from 1 to 255.
        for (int i = 0; i < salt.Length; i++)
            salt[i] = (byte)RandomNumberGenerator.GetInt32(1, 256);
        return salt;
    }

    /// <summary>
    /// Throws ArgumentNullException for an empty array as well as for null.
    /// </summary>
    private static byte[] ThrowIfEmpty(byte[] bytes, string name) =>
        bytes is { Length: > 0 } ? bytes : throw new ArgumentNullException(name);
}
