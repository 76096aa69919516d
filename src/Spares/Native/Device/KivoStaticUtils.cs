/*
 * Gives static access to facts about the device, the launch and the build. Each static method
 * forwards to the current Implementation, which is kept in state shared through World.Current and
 * starts as the Android version, so setting it redirects the calls that follow. The Android
 * version asks a native module through AndroidInvoker, except for the debug flag, which is read
 * from the app's own build constants.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>Information on the device and the launch that is available before any service exists.</summary>
public interface IKivoStaticUtils
{
    bool IsDarkMode();
    float GetDeviceScale();
    string GetLaunchParametersJson();
    string GetDeeplink();
    void ResetDeeplink();
    bool IsDebugBuild();
    bool IsDebugModuleApi();
}

public static class KivoStaticUtils
{
    /// <summary>
    /// Reached through World.Current at each access instead of a static field, so the
    /// implementation belongs to the current world.
    /// </summary>
    private sealed class SharedState
    {
        public IKivoStaticUtils Implementation = new KivoStaticUtilsAndroid();
    }

    public static IKivoStaticUtils Implementation
    {
        get => World.Current.Shared<SharedState>().Implementation;
        set => World.Current.Shared<SharedState>().Implementation = value;
    }

    public static bool IsDarkMode() => Implementation.IsDarkMode();

    public static float GetDeviceScale() => Implementation.GetDeviceScale();

    public static string GetLaunchParametersJson() => Implementation.GetLaunchParametersJson();

    /// <summary>
    /// Parses the JSON again on each call. A null result of the parser becomes an empty dictionary,
    /// so callers need no null check.
    /// </summary>
    public static Dictionary<string, object?> GetLaunchParametersDictionary() =>
        new GeneralJsonProvider().FromJson<Dictionary<string, object?>>(GetLaunchParametersJson()) ?? [];

    public static string GetDeeplink() => Implementation.GetDeeplink();

    public static void ResetDeeplink() => Implementation.ResetDeeplink();

    public static bool IsDebugBuild() => Implementation.IsDebugBuild();

    public static bool IsDebugModuleApi() => Implementation.IsDebugModuleApi();
}

public sealed class KivoStaticUtilsAndroid : IKivoStaticUtils
{
    private enum Methods
    {
        GetIsDarkMode,
        GetDeviceScale,
        GetLaunchParameters,
        GetDeeplink,
        ResetDeeplink,
    }

    public bool IsDarkMode() => CallNative<bool>(Methods.GetIsDarkMode);

    public float GetDeviceScale() => CallNative<float>(Methods.GetDeviceScale);

    /// <summary>
    /// A null from the native side becomes an empty text, which keeps the promise of a non-null
    /// string.
    /// </summary>
    public string GetLaunchParametersJson() => CallNative<string?>(Methods.GetLaunchParameters) ?? "";

    public string GetDeeplink() => CallNative<string?>(Methods.GetDeeplink) ?? "";

    public void ResetDeeplink() =>
        AndroidInvoker.CallStatic(AndroidModule.KivoUtils, Methods.ResetDeeplink, KivoUtils.Tag);

    /// <summary>
    /// Returns whether this is a debug build. The build writes the answer into a constant of the app.
    /// </summary>
    public bool IsDebugBuild() =>
        World.Current.Native.Call<bool>($"{World.Current.Options.AppId}.BuildConfig", "DEBUG");

    /// <summary>
    /// Has no native question of its own and follows the debug flag.
    /// </summary>
    public bool IsDebugModuleApi() => IsDebugBuild();

    private static T CallNative<T>(Methods method) =>
        AndroidInvoker.CallStatic<T>(AndroidModule.KivoUtils, method, KivoUtils.Tag);
}
