using KivoChess.Core;

namespace KivoChess.Native;

public enum KivoAppState { background = 0, foreground = 1 }

/// <summary>A session is one time of use. It goes on (merged) when the player comes back soon.</summary>
public enum KivoSessionState { started = 0, merged = 1, may_stop = 2, stopped = 3 }

/// <summary>Whose law protects the player's data.</summary>
public enum KivoRegion { Other = 0, EU = 1, US_CA = 2 }

public enum KivoTrackingStatus { not_determined = 0, authorized = 1, denied = 2, restricted = 3 }

public delegate void KivoAppStateDelegate(KivoAppState state);
public delegate void KivoSessionStateDelegate(KivoSessionState state);
public delegate void KivoConsentStateDelegate(bool accepted);
public delegate void KivoUpdateUserIdDelegate(string userId);

/// <param name="completed">To be called once, when the listener has removed its part of the player's data.</param>
public delegate void RemoveUserDataEvent(Action completed);

/// <summary>Who is playing, on which installation, and for how long.</summary>
public interface IKivoAppInfo
{
    int SessionNumber { get; }
    string Eaid { get; }
    string InstallationId { get; }
    string AdvertisingId { get; }
    DateTime InstallDate { get; }
    event KivoSessionStateDelegate? SessionStateChanged;
}

/// <summary>The native side's part in it.</summary>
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

/// <summary>The app's view of its life: consent, foreground and background, sessions, identifiers.</summary>
public interface IKivoAppController : IKivoAppControllerImpl
{
    event Action<bool>? EngineFocusChanged;
}
