using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Replaces the native part of a phone app. The plug-ins here have the same classes, methods and messages, so that the
/// game notices no difference.
/// </summary>
internal static class LocalPlugins
{
    /// <param name="ads">Whether to show placeholder ads.</param>
    /// <param name="link">The link that the game was started with, or null.</param>
    public static LocalDevice Register(World world, bool ads = false, string? link = null)
    {
        var device = new LocalDevice(world);
        var life = new LifecyclePlugin(device);
        var records = new UsageRecords(device);
        var analytics = new AnalyticsPlugin(records);
        var facts = new DeviceFacts(device, link);
        life.Left += facts.ResetDeeplink; // a player who returns later has not followed the link again
        device.LinkFollowed += link =>
        {
            facts.SetDeeplink(link);
            life.OnLinkFollowed();
        };
        var store = new StorePlugin(device);

        Register("lifecycle.engine.LifecyclePlugin", life);
        Register("consent2.engine.ConsentPlugin", new ConsentPlugin(device, records, analytics, hasAds: ads));
        Register("identification.engine.IdentificationPlugin", new IdentificationPlugin(device));
        Register("config.engine.ConfigPlugin", new ConfigPlugin(device));
        Register("abtest.engine.AbTestPlugin", new AbTestPlugin(device));
        Register("analytics.engine.AnalyticsPlugin", analytics);
        Register("wrappers.Crashlytics", new CrashlyticsPlugin(records));
        Register("ads.engine.AdsPlugin", new AdsPlugin(device, life, ads));
        Register("crosspromo.engine.CrossPromoPlugin", new CrossPromoPlugin());
        Register("wrappers.ZendeskUtils", new ZendeskPlugin(device));
        Register("notifications.NotificationCenter", new NotificationPlugin(device, new DesktopNotices()));
        Register("wrappers.WrapperAndroid", new MessageHandlerPlugin());
        Register("rate.engine.RateDialogPlugin", store);
        Register("engine.RateUsHelper", store);
        Register("appupdate.engine.AppUpdatePlugin", store);
        Register("modules.engine.EnginePlugin", facts);
        Register("wrappers.KivoUtils", facts);
        Register("stability.engine.StabilityPlugin", facts);
        Register("engine.EngineUtils", facts);
        Register("core.CoreEngineUtils", facts);
        Register("DeviceHelper", facts);
        world.Native.Register($"{world.Options.AppId}.BuildConfig", facts);
        return device;

        void Register(string name, NativePlugin plugin) => world.Native.Register("com.kivolane." + name, plugin);
    }
}

/// <summary>
/// Accepts the game's handler for native messages, but does not need it, because the plug-ins send their messages
/// through <see cref="NativeBridge"/>.
/// </summary>
internal sealed class MessageHandlerPlugin : NativePlugin
{
    public static void SetEngineMessageHandler(string settings, object handler) { }
}
