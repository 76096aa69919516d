namespace KivoChess.Core;

public interface IStorageInfoProvider
{
    /// <summary>Returns the free space in bytes.</summary>
    ulong GetAvailableSpace();
}
