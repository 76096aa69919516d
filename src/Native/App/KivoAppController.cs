/*
 * Gives the game one object for consent, sessions, ids and focus, backed by an
 * IKivoAppControllerImpl whose events it raises again as its own. The constructor registers the
 * object in WrapperContext; OnInitialize later creates the implementation, subscribes to it and
 * starts it. Initialization ends when the implementation reports its own. Focus changes come from
 * AppFocusEvents instead, and a request to delete user data is answered after the listeners have
 * reported back.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// Forwards everything to the native side. It is initialized once the player has answered the consent question, with
/// yes or no. <see cref="EInitializeBase.Initialized"/> is raised first, and <see cref="ConsentAccepted"/> directly
/// after it and again after each later answer. Properties are not cached.
/// </summary>
public class KivoAppController : EInitializeBase, IKivoAppController
{
    private const string Tag = "[kvapp]";

    /// <summary>
    /// Null until OnInitialize assigns it, so a forwarding member used earlier throws a
    /// NullReferenceException.
    /// </summary>
    private IKivoAppControllerImpl _implementation = null!;
    private Action? _userDataRemoved;
    /// <summary>
    /// Number of listeners that still have to report for the request whose callback is in
    /// _userDataRemoved.
    /// </summary>
    private int _removeUserDataListeners;

    public KivoAppController() => WrapperContext.Bind<IKivoAppController>(this);

    public static bool IsLog => ELog.IsLog(Tag);

    public int SessionNumber => _implementation.SessionNumber;
    public string Eaid => _implementation.Eaid;
    public string InstallationId => _implementation.InstallationId;
    public string AdvertisingId => _implementation.AdvertisingId;
    public DateTime InstallDate => _implementation.InstallDate;
    public string Euid
    {
        get => _implementation.Euid;
        set => _implementation.Euid = value;
    }

    public event KivoConsentStateDelegate? ConsentAccepted;
    public event Action? ConsentShown;
    public event KivoAppStateDelegate? AppStateChanged;
    public event KivoSessionStateDelegate? SessionStateChanged;
    public event KivoUpdateUserIdDelegate? EuidUpdated;
    public event Action? ContactSupport;
    public event RemoveUserDataEvent? RemoveUserData;
    public event Action<bool>? EngineFocusChanged;

    private static Log Log => World.Current.Log;

    public static T? GetInstance<T>()
        where T : class => WrapperContext.GetInstance<IKivoAppController>() as T;

    public bool IsConsentAccepted() => _implementation.IsConsentAccepted();

    public void ShowPrivacyRights() => _implementation.ShowPrivacyRights();

    public void ShowPrivacyPreferences() => _implementation.ShowPrivacyPreferences();

    public KivoRegion GetRegion() => _implementation.GetRegion();

    public void ShowPrivacyPolicy() => _implementation.ShowPrivacyPolicy();

    public void ShowTerms() => _implementation.ShowTerms();

    public void ShowLicences() => _implementation.ShowLicences();

    public void SendEventWithConsentParams(string eventName) => _implementation.SendEventWithConsentParams(eventName);

    public void AppSettingsPressed() => _implementation.AppSettingsPressed();

    public void AppSettingsAboutPressed() => _implementation.AppSettingsAboutPressed();

    public KivoTrackingStatus GetTrackingStatus() => _implementation.GetTrackingStatus();

    protected override void OnInitialize()
    {
        // The subscriptions come before Initialize, because the implementation may raise events
        // during that call: the Android one raises ConsentShown there, and a later subscriber
        // would miss it.
        _implementation = GetImplementation();
        _implementation.SessionStateChanged += OnSessionStateChanged;
        _implementation.ConsentAccepted += OnConsentAccepted;
        _implementation.ConsentShown += OnConsentShown;
        _implementation.AppStateChanged += OnAppStateChanged;
        _implementation.RemoveUserData += OnRemoveUserData;
        _implementation.ContactSupport += OnContactSupport;
        _implementation.EuidUpdated += OnEuidUpdated;
        AppFocusEvents.Instance.FocusChanged += OnFocusChanged;
        _implementation.Initialized += OnImplementationInitialized;
        _implementation.Initialize();
    }

    /// <summary>
    /// Override this to run the controller on another implementation.
    /// </summary>
    protected virtual IKivoAppControllerImpl GetImplementation() => new KivoAppControllerAndroid();

    protected virtual void OnContactSupport() => Log.Notify(ContactSupport, static listener => listener());

    protected virtual void OnAppStateChanged(KivoAppState state) =>
        Log.Notify(AppStateChanged, listener => listener(state));

    protected virtual void OnSessionStateChanged(KivoSessionState state) =>
        Log.Notify(SessionStateChanged, listener => listener(state));

    protected virtual void OnConsentAccepted(bool accepted) =>
        Log.Notify(ConsentAccepted, listener => listener(accepted));

    protected virtual void OnEuidUpdated(string userId) => Log.Notify(EuidUpdated, listener => listener(userId));

    /// <summary>
    /// Asks all listeners to delete the player's data, and tells the native side when the last one has finished.
    /// </summary>
    protected virtual void OnRemoveUserData(Action completed)
    {
        // Each delegate in the event gets the same callback and has to call it once, so their
        // number is the number of reports to wait for. With none, nobody would call back, and
        // completion is reported directly.
        var listeners = RemoveUserData?.GetInvocationList().Length ?? 0;
        if (listeners == 0)
        {
            completed();
            return;
        }
        // Both fields are set before the notification because a listener may finish synchronously,
        // inside Notify. If the count were still 0 then, the decrement would give -1 and miss the
        // zero that signals completion.
        _userDataRemoved = completed;
        _removeUserDataListeners = listeners;
        Log.Notify(RemoveUserData, listener => listener(OnListenerRemovedData));
    }

    private void OnListenerRemovedData()
    {
        // With three listeners the count goes from 3 to 2, 1 and 0, and the third report gets past
        // this line.
        if (--_removeUserDataListeners != 0)
            return;
        var completed = _userDataRemoved;
        // Cleared before the callback runs, so that a new request made from within the callback
        // does not lose its own entry.
        _userDataRemoved = null;
        completed?.Invoke();
    }

    private void OnConsentShown() => Log.Notify(ConsentShown, static listener => listener());

    private void OnFocusChanged(bool focused) => Log.Notify(EngineFocusChanged, listener => listener(focused));

    private void OnImplementationInitialized(IEInitialize implementation)
    {
        // One report is enough, so the handler removes itself. SetInitialized runs inside the
        // implementation's Initialized event, which is why Initialized precedes the first
        // ConsentAccepted here too.
        implementation.Initialized -= OnImplementationInitialized;
        SetInitialized();
    }
}
