using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>The usual receivers for <see cref="ENetworkRequestModel"/>.</summary>
public static class ENetworkDownloadHandlerProviders
{
    private static readonly Func<IReceiver> _buffer = static () => new MemoryReceiver();

    public static Func<IReceiver> BufferHandlerProvider() => _buffer;

    /// <summary>The file changes only when the whole answer has arrived.</summary>
    public static Func<IReceiver> FileHandlerProvider(string path) => () => new FileReceiver(path);
}
