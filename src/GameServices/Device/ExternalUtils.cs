using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.GameServices;

public interface IExternalUtils
{
    /// <summary>Returns the link with which the game was opened, or an empty text.</summary>
    string GetDeepLink();
}

public sealed class ExternalUtilsController : IExternalUtils
{
    public string GetDeepLink() =>
        World.Current.Native.Call<string>("com.kivolane.engine.EngineUtils", "GetDeepLink") ?? "";
}

public sealed class TemplateStorageInfoProvider(IKivoUtils kivoUtils) : IStorageInfoProvider
{
    public ulong GetAvailableSpace() => (ulong)Math.Max(0, kivoUtils.GetAvailableDiskMemoryBytes());
}
