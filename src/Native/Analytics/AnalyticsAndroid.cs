/*
 * Passes finished event JSON and common parameters to the native analytics module, while consent
 * events and crash-report data go through AndroidInvoker to their own modules.
 */
using System.Text;
using static KivoChess.Native.AndroidModule;

namespace KivoChess.Native;

/// <summary>Forwards events to the native analytics module.</summary>
public sealed class AnalyticsAndroid : IAnalytics
{
    private readonly IAndroidNativeInvoker _nativeClass = AndroidInvoker.GetNativeClass(Analytics);

    public void SetCommonParam(string key, string value) =>
        _nativeClass.CallStatic("AnalyticsSetProperty", [key, value]);

    public void RemoveCommonParam(string key) => _nativeClass.CallStatic("AnalyticsRemoveProperty", [key]);

    /// <summary>
    /// Sends an event. If <paramref name="withConsentParams"/> is true, the consent module sends it with its own
    /// parameters instead of <paramref name="json"/>.
    /// </summary>
    public void SendEvent(string eventName, string json, bool withConsentParams)
    {
        // The JSON is dropped on this path, so parameters added by the caller do not arrive.
        if (withConsentParams)
            AndroidInvoker.CallStatic(Consent, "SendEventWithConsentParams", "[analytics]", eventName);
        else
            _nativeClass.CallStatic("AnalyticsSendEvent", [eventName, json]);
    }

    /// <summary>
    /// The opening brace must be the only character: EventJson.AddKey writes a comma once the
    /// length exceeds 1. An event without parameters is completed to "{}".
    /// </summary>
    public StringBuilder CreateBuilder(string eventName) => new("{");

    public void CompleteBuilder(StringBuilder builder) => builder.Append('}');

    /// <summary>
    /// DictionaryToJson returns null for a null or empty dictionary, which is sent as "{}".
    /// </summary>
    public void SendEvent(string eventName, IReadOnlyDictionary<string, object?>? parameters) =>
        SendEvent(eventName, KivoLaneAnalytics.DictionaryToJson(parameters) ?? "{}", withConsentParams: false);

    public void LogToFirebase(string text) =>
        AndroidInvoker.CallStatic(Crashlytics, "LogToFirebase", "[analytics]", text);

    public void SetFirebaseCustomValue(string key, string value) =>
        AndroidInvoker.CallStatic(Crashlytics, "SetFirebaseCustomValue", "[analytics]", key, value);
}
