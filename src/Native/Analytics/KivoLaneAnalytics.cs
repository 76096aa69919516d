using System.Runtime.CompilerServices;
using System.Text;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// One event: created by name, filled parameter by parameter, sent once.
/// <c>KivoLaneAnalytics.Create("g_hint_use").AddParam("difficulty", "easy").Send();</c>
/// </summary>
public sealed class KivoLaneAnalytics
{
    private const string SpecialCharacters = "\b\t\n\r\"\\";

    private sealed class Run
    {
        public IAnalytics? Implementation;
    }

    private readonly string _eventId;
    private StringBuilder? _builder;

    private KivoLaneAnalytics(string eventId) => _eventId = eventId;

    private static IAnalytics Implementation => World.Current.Shared<Run>().Implementation ??= new AnalyticsAndroid();

    private StringBuilder Builder => _builder ??= Implementation.CreateBuilder(_eventId);

    public static KivoLaneAnalytics Create(string eventName) => new(eventName);
    public static KivoLaneAnalytics Create(Enum eventName) => new(eventName.ToString());

    /// <summary>Numbers and flags are written as such, everything else as text; nothing is the empty text.</summary>
    public KivoLaneAnalytics AddParam(string key, object? value)
    {
        ArgumentNullException.ThrowIfNull(key);
        EventJson.Add(Builder, key, value);
        return this;
    }

    public KivoLaneAnalytics AddOptionalParam(string name, bool condition, object? value) => condition ? AddParam(name, value) : this;
    public KivoLaneAnalytics AddOptionalParam<T>(string name, Func<T, bool> test, T value) => test(value) ? AddParam(name, value) : this;
    public KivoLaneAnalytics AddParamIfNotNull(string key, string? text) => text is null ? this : AddParam(key, text);
    public KivoLaneAnalytics AddParamWithValidation(string key, string? text) => AddParam(key, RemoveInvalidJsonFieldSymbols(text));

    /// <summary>Takes JSON as it is; without any, nothing is added.</summary>
    public KivoLaneAnalytics AddJson(string key, string? json)
    {
        ArgumentNullException.ThrowIfNull(key);
        if (string.IsNullOrEmpty(json)) return this;
        EventJson.AddKey(Builder, key);
        Builder.Append(json);
        return this;
    }

    /// <param name="withConsentParams">The consent module sends the event with its own parameters; those given here are dropped.</param>
    /// <param name="callerName">For debug traces, which are off.</param>
    public void Send(bool withConsentParams = false, [CallerMemberName] string callerName = "")
    {
        Implementation.CompleteBuilder(Builder);
        Implementation.SendEvent(_eventId, Builder.ToString(), withConsentParams);
    }

    /// <summary>Once, before the first picture.</summary>
    public static void OnBeforeSplashScreen() => World.Current.Shared<Run>().Implementation = new AnalyticsAndroid();

    public static void SetCommonParam(string key, string value) => Implementation.SetCommonParam(key, value);
    public static void RemoveCommonParam(string key) => Implementation.RemoveCommonParam(key);
    public static void SetFirebaseCustomValue(string key, string value) => Implementation.SetFirebaseCustomValue(key, value);
    public static void LogToFirebase(string text) => Implementation.LogToFirebase(text);

    public static void SendEvent(
        string eventName, IReadOnlyDictionary<string, object?>? parameters, [CallerMemberName] string callerName = "") =>
        Implementation.SendEvent(eventName, parameters);

    /// <summary>Reports a failure that the game survived.</summary>
    public static void HandledException(
        string module, string source, string reason, string? version, string? about = null, string? message = null) =>
        Create("game_handled_exception")
            .AddParam("module", module).AddParam("source", source).AddParam("reason", reason)
            .AddParamIfNotNull("object", about).AddParamIfNotNull("message", message).AddParamIfNotNull("version", version)
            .Send();

    public static void HandledException(
        string module, string source, HandledExceptionReason reason, string? version, string? about = null, string? message = null) =>
        HandledException(module, source, reason.ToString(), version, about, message);

    public static void GameHandledException(string source, string reason, string? about = null, string? message = null) =>
        HandledException("game", source, reason, version: null, about, message);

    public static void GameHandledException(string source, HandledExceptionReason reason, string? about = null, string? message = null) =>
        HandledException("game", source, reason, version: null, about, message);

    public static void WrappersException(string source, HandledExceptionReason reason, string? about, string? message = null) =>
        HandledException("wrapper", source, reason, KivoDispatcher.WrapperVersion, about, message);

    /// <summary>Leaves out what would have to be escaped.</summary>
    public static string? RemoveInvalidJsonFieldSymbols(string? text) =>
        text is null ? null : string.Concat(text.Where(letter => !SpecialCharacters.Contains(letter, StringComparison.Ordinal)));

    /// <summary>Null when there is nothing to write.</summary>
    public static string? DictionaryToJson(IReadOnlyDictionary<string, object?>? parameters)
    {
        if (parameters is null or { Count: 0 }) return null;
        var json = new StringBuilder("{");
        foreach (var (key, value) in parameters) EventJson.Add(json, key, value);
        return json.Append('}').ToString();
    }
}
