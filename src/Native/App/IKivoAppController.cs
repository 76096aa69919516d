using KivoChess.Core;

namespace KivoChess.Native;

public enum KivoAppState
{
    background = 0,
    foreground = 1,
}

/// <summary>
/// State of a session, which is one period of use. If the player returns soon, the session continues (merged).
/// </summary>
public enum KivoSessionState
{
    started = 0,
    merged = 1,
    may_stop = 2,
    stopped = 3,
}

/// <summary>Region whose privacy law applies to the player.</summary>
public enum KivoRegion
{
    Other = 0,
    EU = 1,
    US_CA = 2,
}

public enum KivoTrackingStatus
{
    not_determined = 0,
    authorized = 1,
    denied = 2,
    restricted = 3,
}

public delegate void KivoAppStateDelegate(KivoAppState state);
public delegate void KivoSessionStateDelegate(KivoSessionState state);
public delegate void KivoConsentStateDelegate(bool accepted);
public delegate void KivoUpdateUserIdDelegate(string userId);

/// <param name="completed">To be called once, after the listener has deleted its part of the player's data.</param>
public delegate void RemoveUserDataEvent(Action completed);

/// <summary>Ids of the player and of the installation, and data on sessions.</summary>
public interface IKivoAppInfo
{
    int SessionNumber { get; }
    string Eaid { get; }
    string InstallationId { get; }
    string AdvertisingId { get; }
    DateTime InstallDate { get; }
    event KivoSessionStateDelegate? SessionStateChanged;
}

/// <summary>The part of <see cref="IKivoAppController"/> that each platform implements.</summary>
public interface IKivoAppControllerImpl : IKivoAppInfo, IEInitialize
{
    string Euid { get; set; }

    event KivoConsentStateDelegate? ConsentAccepted;
    event Action? ConsentShown;
    event KivoAppStateDelegate? AppStateChanged;
    event KivoUpdateUserIdDelegate? EuidUpdated;
    event Action? ContactSupport;
    event RemoveUserDataEvent? RemoveUserData;

    bool IsConsentAccepted();
    void ShowPrivacyRights();
    void ShowPrivacyPreferences();
    KivoRegion GetRegion();
    void ShowPrivacyPolicy();
    void ShowTerms();
    void ShowLicences();
    void SendEventWithConsentParams(string eventName);
    void AppSettingsPressed();
    void AppSettingsAboutPressed();
    KivoTrackingStatus GetTrackingStatus();
}

/// <summary>Consent, sessions, ids, and changes between foreground and background.</summary>
public interface IKivoAppController : IKivoAppControllerImpl
{
    event Action<bool>? EngineFocusChanged;
}
