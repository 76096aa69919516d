namespace KivoChess.Core;

public interface IStorageInfoProvider
{
    /// <summary>In bytes.</summary>
    ulong GetAvailableSpace();
}
