/*
 * Routes calls from the C# services to static methods of the Android plugins. The overloads that
 * take an enum value turn it into its name and use the string overloads, which get the module's
 * invoker from GetNativeClass and pass on method and arguments. Invokers are created on first use
 * and kept in the current World's shared state, whereas the table of class names is static and
 * fixed.
 */
using System.Text.RegularExpressions;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// Calls native methods by module and name. A call that the native side does not know is logged and returns the default
/// value.
/// </summary>
public static partial class AndroidInvoker
{
    /// <summary>
    /// A module needs an entry here before it can be called; EngineUtils has none, so using it
    /// throws.
    /// </summary>
    private static readonly Dictionary<AndroidModule, string> _classNames = new()
    {
        [AndroidModule.Lifecycle] = "com.kivolane.lifecycle.engine.LifecyclePlugin",
        [AndroidModule.Consent] = "com.kivolane.consent2.engine.ConsentPlugin",
        [AndroidModule.Ads] = "com.kivolane.ads.engine.AdsPlugin",
        [AndroidModule.Ab] = "com.kivolane.abtest.engine.AbTestPlugin",
        [AndroidModule.Analytics] = "com.kivolane.analytics.engine.AnalyticsPlugin",
        [AndroidModule.Rate] = "com.kivolane.rate.engine.RateDialogPlugin",
        [AndroidModule.CrossPromo] = "com.kivolane.crosspromo.engine.CrossPromoPlugin",
        [AndroidModule.Config] = "com.kivolane.config.engine.ConfigPlugin",
        [AndroidModule.EnginePlugin] = "com.kivolane.modules.engine.EnginePlugin",
        [AndroidModule.Id] = "com.kivolane.identification.engine.IdentificationPlugin",
        [AndroidModule.Stability] = "com.kivolane.stability.engine.StabilityPlugin",
        [AndroidModule.KivoUtils] = "com.kivolane.wrappers.KivoUtils",
        [AndroidModule.Zendesk] = "com.kivolane.wrappers.ZendeskUtils",
        [AndroidModule.WrapperAndroid] = "com.kivolane.wrappers.WrapperAndroid",
        [AndroidModule.Crashlytics] = "com.kivolane.wrappers.Crashlytics",
        [AndroidModule.AppUpdatePlugin] = "com.kivolane.appupdate.engine.AppUpdatePlugin",
    };

    private sealed class SharedState
    {
        public readonly Dictionary<AndroidModule, IAndroidNativeInvoker> NativeClasses = [];
    }

    /// <param name="logTag">Name of the caller. Not used.</param>
    public static void CallStatic(AndroidModule module, string method, string logTag, params object?[] arguments) =>
        GetNativeClass(module).CallStatic(method, arguments);

    public static T CallStatic<T>(AndroidModule module, string method, string logTag, params object?[] arguments) =>
        GetNativeClass(module).CallStatic<T>(method, arguments);

    /// <summary>Calls a native method by the name of an enum value.</summary>
    public static void CallStatic(AndroidModule module, Enum method, string logTag, params object?[] arguments) =>
        CallStatic(module, method.ToString(), logTag, arguments);

    public static T CallStatic<T>(AndroidModule module, Enum method, string logTag, params object?[] arguments) =>
        CallStatic<T>(module, method.ToString(), logTag, arguments);

    public static IAndroidNativeInvoker GetNativeClass(AndroidModule module)
    {
        var known = World.Current.Shared<SharedState>().NativeClasses;
        // The class name is looked up before the entry is stored, so a module that is rejected
        // leaves nothing in the dictionary.
        if (!known.TryGetValue(module, out var native))
            known[module] = native = new AndroidNativeInvoker(GetNativeClassName(module));
        return native;
    }

    /// <summary>Returns the version number in the module's answer, such as 4.20.1.</summary>
    public static string GetModuleVersion(AndroidModule module)
    {
        var text = CallStatic<string?>(module, "GetModuleVersion", "_") ?? "";
        // Takes the first match and drops the text around it: "v4.20.1-beta" gives 4.20.1. Text
        // without a match, such as "unknown", is returned whole, and a null answer as an empty
        // string.
        return VersionNumber().Match(text) is { Success: true } number ? number.Value : text;
    }

    private static string GetNativeClassName(AndroidModule androidModule)
    {
        // Compares numbers, so AppUpdatePlugin must remain the highest value or a new, higher
        // module is refused here even with a table entry. For example, 18 fails here, while 13
        // passes and fails in the lookup below.
        if (androidModule > AndroidModule.AppUpdatePlugin)
            throw new ArgumentException($"Wrong android module type: {androidModule}");
        return _classNames.TryGetValue(androidModule, out var name)
            ? name
            : throw new ArgumentOutOfRangeException(nameof(androidModule), androidModule, null);
    }

    /// <summary>
    /// Two parts of one or two digits and an optional third of up to three: 4.20 matches as well as
    /// 4.20.1.
    /// </summary>
    [GeneratedRegex(@"\d{1,2}\.\d{1,2}(\.\d{1,3})?")]
    private static partial Regex VersionNumber();
}
