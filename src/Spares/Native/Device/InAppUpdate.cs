/*
 * Asks the Android side whether a downloaded update is ready and tells it to install one. The
 * static class adds its log tag and forwards to a single Android implementation, which makes a
 * static native call and returns its bool. The mock offers the same interface and answers false to
 * both questions.
 */
namespace KivoChess.Native;

public interface IInAppUpdate
{
    bool IsUpdateReadyToInstall(string logTag);
    bool TryToInstallUpdate(string logTag);
}

/// <summary>Installs an update that the store has already downloaded.</summary>
public static class InAppUpdate
{
    private const string Tag = "[InAppUpdate]";
    private static readonly InAppUpdateAndroid _implementation = new();

    public static bool IsUpdateReadyToInstall() => _implementation.IsUpdateReadyToInstall(Tag);

    public static bool TryToInstallUpdate() => _implementation.TryToInstallUpdate(Tag);
}

public sealed class InAppUpdateAndroid : IInAppUpdate
{
    /// <summary>
    /// Names passed to the native plugin. They differ from the C# methods in one place:
    /// TryToInstallUpdate calls InstallUpdate.
    /// </summary>
    private enum Methods
    {
        IsUpdateReadyToInstall,
        InstallUpdate,
    }

    public bool IsUpdateReadyToInstall(string logTag) => CallNative(Methods.IsUpdateReadyToInstall, logTag);

    public bool TryToInstallUpdate(string logTag) => CallNative(Methods.InstallUpdate, logTag);

    private static bool CallNative(Methods method, string logTag) =>
        AndroidInvoker.CallStatic<bool>(AndroidModule.AppUpdatePlugin, method, logTag);
}

/// <summary>Never finds an update.</summary>
public sealed class InAppUpdateMock : IInAppUpdate
{
    public bool IsUpdateReadyToInstall(string logTag) => false;

    public bool TryToInstallUpdate(string logTag) => false;
}
