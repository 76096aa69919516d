/*
 * Identifies native modules by explicit numbers, which AndroidInvoker checks against the highest
 * one before looking up class names.
 */
namespace KivoChess.Native;

public enum AndroidModule
{
    Lifecycle = 0,
    Consent = 1,
    Ads = 2,
    Ab = 3,
    Analytics = 4,
    Rate = 5,
    EngineUtils = 6,
    CrossPromo = 7,
    Config = 8,
    EnginePlugin = 9,
    Id = 10,
    Stability = 11,
    KivoUtils = 12,
    Zendesk = 14,
    WrapperAndroid = 15,
    Crashlytics = 16,
    AppUpdatePlugin = 17,
}
