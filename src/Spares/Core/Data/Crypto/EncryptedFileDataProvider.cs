using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Core;

/// <summary>Typed values, one encrypted file for each key. A store among the files that came with the game only reads.</summary>
public sealed class EncryptedFileDataProvider : FileDataProvider
{
    private readonly IJsonProvider _jsonProvider;
    private readonly ICryptoProvider _cryptoProvider;
    private readonly bool _isStreaming;

    public EncryptedFileDataProvider(
        Files files, Log log, IJsonProvider jsonProvider, ICryptoProvider cryptoProvider, string prepath, string extension)
        : base(files, log, prepath, extension)
    {
        ArgumentNullException.ThrowIfNull(jsonProvider);
        ArgumentNullException.ThrowIfNull(cryptoProvider);
        _jsonProvider = jsonProvider;
        _cryptoProvider = cryptoProvider;
        _isStreaming = new StoreFolder(files.Shipped).Contains(Path.GetFullPath(prepath));
    }

    /// <summary>A disk that refuses is logged. An empty text reads back as the default, as in the stored settings.</summary>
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
        string text = ValueText.From(value, _jsonProvider);
        return text.Length == 0 ? null : _cryptoProvider.EncryptString(text);
    }

    protected override T Decode<T>(byte[] bytes) => ValueText.To<T>(_cryptoProvider.DecryptString(bytes), _jsonProvider);
}
