using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Core;

/// <summary>
/// Saves each value in its own encrypted file. In the folder that is shipped with the game, it only reads.
/// </summary>
public sealed class EncryptedFileDataProvider : FileDataProvider
{
    private readonly IJsonProvider _jsonProvider;
    private readonly ICryptoProvider _cryptoProvider;
    private readonly bool _isStreaming;

    public EncryptedFileDataProvider(
        Files files,
        Log log,
        IJsonProvider jsonProvider,
        ICryptoProvider cryptoProvider,
        string prepath,
        string extension
    )
        : base(files, log, prepath, extension)
    {
        ArgumentNullException.ThrowIfNull(jsonProvider);
        ArgumentNullException.ThrowIfNull(cryptoProvider);
        _jsonProvider = jsonProvider;
        _cryptoProvider = cryptoProvider;
        _isStreaming = new StoreFolder(files.Shipped).Contains(Path.GetFullPath(prepath));
    }

    /// <summary>
    /// Saves a value. Errors of the disk are logged. An empty text is read back as the default value, as with stored
    /// settings.
    /// </summary>
    public override void SetValueByFullPath<T>(string fullPath, T value)
    {
        if (_isStreaming)
            return;
        try
        {
            base.SetValueByFullPath(fullPath, value);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Log.Error(problem, this);
        }
    }

    protected override byte[]? Encode<T>(T value)
    {
        string text = ValueConverter.ToText(value, _jsonProvider);
        return text.Length == 0 ? null : _cryptoProvider.EncryptString(text);
    }

    protected override T Decode<T>(byte[] bytes) =>
        ValueConverter.FromText<T>(_cryptoProvider.DecryptString(bytes), _jsonProvider);
}
