/*
 * Contract for encrypting text or bytes and reading them back; the last two methods carry the
 * encrypted bytes as text.
 */
namespace KivoChess.Core;

public interface ICryptoProvider
{
    byte[] EncryptString(string str);
    byte[] EncryptBytes(byte[] clearBytes);
    string DecryptString(byte[] cipherBytes);
    byte[] DecryptBytes(byte[] cipherBytes);

    /// <summary>Returns the encrypted text in Base64.</summary>
    string GetEncryptedString(string clearString);
    string GetDecryptedString(string cipherString);
}
