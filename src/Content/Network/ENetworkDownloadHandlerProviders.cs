using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>Creates receivers, which store the response to a request in memory or in a file.</summary>
public static class ENetworkDownloadHandlerProviders
{
    private static readonly Func<IReceiver> _createMemoryReceiver = static () => new MemoryReceiver();

    public static Func<IReceiver> BufferHandlerProvider() => _createMemoryReceiver;

    /// <summary>Writes the response to a file, which changes only when the whole response has been received.</summary>
    public static Func<IReceiver> FileHandlerProvider(string path) => () => new FileReceiver(path);
}
