/*
 * Connects the app controller to the Android plugins in two directions. Properties and methods
 * call static native methods through AndroidInvoker, while answers and state changes come back as
 * named messages through KivoDispatcher to OnNativeMessage, which turns them into events.
 * OnInitialize registers for these messages and starts the native modules, but initialization is
 * finished by the first EConsent message. Ids and dates are requested again at each access.
 */
using System.Text.Json;
using KivoChess.Core;
using KivoChess.Engine;
using static KivoChess.Native.AndroidModule;

namespace KivoChess.Native;

/// <summary>
/// Gets consent, sessions and ids from the native side. Initialized once the player has answered the consent question.
/// </summary>
public sealed class KivoAppControllerAndroid : EInitializeBase, IKivoAppControllerImpl
{
    private const string Tag = "[kvapp]";

    /// <summary>
    /// The names of these values are sent as native method names, so renaming one changes the
    /// native call, while their order does not matter. The same holds for the two enums below.
    /// </summary>
    private enum Methods
    {
        ConsentInit,
        SubscribeOnConsentChanges,
        HasConsent,
        ShowPrivacySettings,
        ShowPrivacyPolicy,
        ShowTerms,
        ShowLicences,
        SendEventWithConsentParams,
        SubscribeOnDeleteUserData,
        DeleteUserDataFinished,
        ShowPrivacyPreferences,
        GetApplies,
    }

    private enum LifeCycleMethods
    {
        LifecycleInit,
        GetCurrentSessionId,
    }

    private enum IdMethods
    {
        GetEuid,
        SetEuid,
        GetKivoAppId,
        GetInstallationId,
        GetAdvertisingId,
    }

    public int SessionNumber => AndroidInvoker.CallStatic<int>(Lifecycle, LifeCycleMethods.GetCurrentSessionId, Tag);
    public string Eaid => GetId(IdMethods.GetKivoAppId);
    public string InstallationId => GetId(IdMethods.GetInstallationId);
    public string AdvertisingId => GetId(IdMethods.GetAdvertisingId);

    public string Euid
    {
        get => GetId(IdMethods.GetEuid);
        set => AndroidInvoker.CallStatic(Id, IdMethods.SetEuid, Tag, value);
    }

    /// <summary>Date of the installation, or that of the data folder if the native side does not know it.</summary>
    public DateTime InstallDate
    {
        get
        {
            // The native side answers in milliseconds since 1970, with -1 for unknown. For
            // example, 86400000 gives 2 January 1970, and 0 counts as a valid date.
            var milliseconds = AndroidInvoker.CallStatic<long>(AndroidModule.KivoUtils, "GetInstallDate", Tag);
            return milliseconds == -1
                ? Directory.GetCreationTime(ApplicationUtils.PersistentDirectory)
                : DateTime.UnixEpoch.AddMilliseconds(milliseconds);
        }
    }

    public event KivoConsentStateDelegate? ConsentAccepted;
    public event Action? ConsentShown;
    public event KivoAppStateDelegate? AppStateChanged;
    public event KivoSessionStateDelegate? SessionStateChanged;
    public event Action? ContactSupport;
    public event RemoveUserDataEvent? RemoveUserData;

    /// <summary>Never raised, because this native side does not change the id by itself.</summary>
    public event KivoUpdateUserIdDelegate? EuidUpdated
    {
        add { }
        remove { }
    }

    public bool IsConsentAccepted() => AndroidInvoker.CallStatic<bool>(Consent, Methods.HasConsent, Tag);

    public void ShowPrivacyRights() => Call(Methods.ShowPrivacySettings);

    public void ShowPrivacyPreferences() => Call(Methods.ShowPrivacyPreferences);

    public void ShowPrivacyPolicy() => Call(Methods.ShowPrivacyPolicy);

    public void ShowTerms() => Call(Methods.ShowTerms);

    public void ShowLicences() => Call(Methods.ShowLicences);

    public void SendEventWithConsentParams(string eventName) => Call(Methods.SendEventWithConsentParams, eventName);

    public void AppSettingsPressed() { }

    public void AppSettingsAboutPressed() { }

    /// <summary>
    /// A fixed answer: the native side is not asked for a tracking status.
    /// </summary>
    public KivoTrackingStatus GetTrackingStatus() => KivoTrackingStatus.not_determined;

    public KivoRegion GetRegion()
    {
        // A cast from int accepts numbers without a matching enum value, hence the check: 2
        // becomes US_CA, but 5 becomes Other.
        var region = (KivoRegion)AndroidInvoker.CallStatic<int>(Consent, Methods.GetApplies, Tag);
        return Enum.IsDefined(region) ? region : KivoRegion.Other;
    }

    protected override void OnInitialize()
    {
        // The listener is registered before the native modules start, so that a message sent
        // during the calls below is not missed.
        KivoDispatcher.RegisterListener(OnNativeMessage);
        // Raised before ConsentInit, so listeners hear of the consent question before any answer
        // to it can arrive.
        ConsentShown?.Invoke();
        Call(Methods.ConsentInit);
        AndroidInvoker.CallStatic(Lifecycle, LifeCycleMethods.LifecycleInit, Tag);
        Call(Methods.SubscribeOnConsentChanges);
        Call(Methods.SubscribeOnDeleteUserData);
    }

    private void OnNativeMessage(string message, string data)
    {
        switch (message)
        {
            case "EConsent":
                var accepted = ReadConsent(data);
                // The first answer completes the initialization, and listeners of Initialized run
                // before those of ConsentAccepted. Later answers skip this step and just raise
                // ConsentAccepted.
                if (!IsInitialized)
                    SetInitialized();
                ConsentAccepted?.Invoke(accepted);
                break;
            // If the state is missing or its name is unknown, the guard is false, no other case
            // matches and the message is ignored.
            case "ELApplicationStateChanged" when NativeMessage.TryGetState(data, out KivoAppState state):
                // Going to the background is raised within the native message itself, without
                // waiting for the queue. The return to the foreground is queued in
                // MainThreadDispatcher.
                if (state == KivoAppState.background)
                    AppStateChanged?.Invoke(state);
                else
                    MainThreadDispatcher.EnqueueStatic(() => AppStateChanged?.Invoke(state));
                break;
            case "ELSessionStateChanged" when NativeMessage.TryGetState(data, out KivoSessionState state):
                // The same split as above: may_stop and stopped are raised directly, started and
                // merged through the queue.
                if (state is KivoSessionState.may_stop or KivoSessionState.stopped)
                    SessionStateChanged?.Invoke(state);
                else
                    MainThreadDispatcher.EnqueueStatic(() => SessionStateChanged?.Invoke(state));
                break;
            case "EContactSupport":
                ContactSupport?.Invoke();
                break;
            case "EDeleteUserData":
                // The native side learns that deletion is finished when the listener invokes this
                // callback, not when the event returns.
                RemoveUserData?.Invoke(() => Call(Methods.DeleteUserDataFinished));
                break;
        }
    }

    /// <summary>
    /// Returns the player's answer. An unreadable message counts as a no, because the game cannot start without an
    /// answer.
    /// </summary>
    private static bool ReadConsent(string data)
    {
        try
        {
            // {"consent":true} gives true and a missing field gives false without an exception.
            // Broken JSON throws a JsonException, and a value such as "yes" an
            // InvalidOperationException; both end in the catch block.
            return NativeMessage.GetBool(data, "consent");
        }
        catch (Exception problem) when (problem is JsonException or InvalidOperationException)
        {
            World.Current.Log.Error(problem, "EConsent");
            return false;
        }
    }

    private static void Call(Methods method, params object?[] arguments) =>
        AndroidInvoker.CallStatic(Consent, method, Tag, arguments);

    /// <summary>
    /// A null answer becomes an empty string, so callers of the id properties need no null check.
    /// </summary>
    private static string GetId(IdMethods method) => AndroidInvoker.CallStatic<string?>(Id, method, Tag) ?? "";
}
