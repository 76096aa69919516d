using System.Runtime.CompilerServices;
using System.Text;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// An analytics event. Create it by name, add its parameters, and send it once:
/// <c>KivoLaneAnalytics.Create("g_hint_use").AddParam("difficulty", "easy").Send();</c>
/// </summary>
public sealed class KivoLaneAnalytics
{
    private const string SpecialCharacters = "\b\t\n\r\"\\";

    private sealed class SharedState
    {
        public IAnalytics? Implementation;
    }

    private readonly string _eventId;
    private StringBuilder? _builder;

    private KivoLaneAnalytics(string eventId) => _eventId = eventId;

    private static IAnalytics Implementation =>
        World.Current.Shared<SharedState>().Implementation ??= new AnalyticsAndroid();

    private StringBuilder Builder => _builder ??= Implementation.CreateBuilder(_eventId);

    public static KivoLaneAnalytics Create(string eventName) => new(eventName);

    public static KivoLaneAnalytics Create(Enum eventName) => new(eventName.ToString());

    /// <summary>
    /// Adds a parameter. Numbers and bools keep their type, everything else becomes text, and null an empty text.
    /// </summary>
    public KivoLaneAnalytics AddParam(string key, object? value)
    {
        ArgumentNullException.ThrowIfNull(key);
        EventJson.Add(Builder, key, value);
        return this;
    }

    public KivoLaneAnalytics AddOptionalParam(string name, bool condition, object? value) =>
        condition ? AddParam(name, value) : this;

    public KivoLaneAnalytics AddOptionalParam<T>(string name, Func<T, bool> test, T value) =>
        test(value) ? AddParam(name, value) : this;

    public KivoLaneAnalytics AddParamIfNotNull(string key, string? text) => text is null ? this : AddParam(key, text);

    public KivoLaneAnalytics AddParamWithValidation(string key, string? text) =>
        AddParam(key, RemoveInvalidJsonFieldSymbols(text));

    /// <summary>Adds a value that is already JSON. Does nothing if it is null or empty.</summary>
    public KivoLaneAnalytics AddJson(string key, string? json)
    {
        ArgumentNullException.ThrowIfNull(key);
        if (string.IsNullOrEmpty(json))
            return this;
        EventJson.AddKey(Builder, key);
        Builder.Append(json);
        return this;
    }

    /// <param name="withConsentParams">
    /// Whether the consent module sends the event with its own parameters instead of those added here.
    /// </param>
    /// <param name="callerName">Not used.</param>
    public void Send(bool withConsentParams = false, [CallerMemberName] string callerName = "")
    {
        Implementation.CompleteBuilder(Builder);
        Implementation.SendEvent(_eventId, Builder.ToString(), withConsentParams);
    }

    /// <summary>Connects analytics with the native side. Called once, before the first frame.</summary>
    public static void OnBeforeSplashScreen() =>
        World.Current.Shared<SharedState>().Implementation = new AnalyticsAndroid();

    public static void SetCommonParam(string key, string value) => Implementation.SetCommonParam(key, value);

    public static void RemoveCommonParam(string key) => Implementation.RemoveCommonParam(key);

    public static void SetFirebaseCustomValue(string key, string value) =>
        Implementation.SetFirebaseCustomValue(key, value);

    public static void LogToFirebase(string text) => Implementation.LogToFirebase(text);

    public static void SendEvent(
        string eventName,
        IReadOnlyDictionary<string, object?>? parameters,
        [CallerMemberName] string callerName = ""
    ) => Implementation.SendEvent(eventName, parameters);

    /// <summary>Reports an error that did not stop the game.</summary>
    public static void HandledException(
        string module,
        string source,
        string reason,
        string? version,
        string? about = null,
        string? message = null
    ) =>
        Create("game_handled_exception")
            .AddParam("module", module)
            .AddParam("source", source)
            .AddParam("reason", reason)
            .AddParamIfNotNull("object", about)
            .AddParamIfNotNull("message", message)
            .AddParamIfNotNull("version", version)
            .Send();

    public static void HandledException(
        string module,
        string source,
        HandledExceptionReason reason,
        string? version,
        string? about = null,
        string? message = null
    ) => HandledException(module, source, reason.ToString(), version, about, message);

    public static void GameHandledException(
        string source,
        string reason,
        string? about = null,
        string? message = null
    ) => HandledException("game", source, reason, version: null, about, message);

    public static void GameHandledException(
        string source,
        HandledExceptionReason reason,
        string? about = null,
        string? message = null
    ) => HandledException("game", source, reason, version: null, about, message);

    public static void WrappersException(
        string source,
        HandledExceptionReason reason,
        string? about,
        string? message = null
    ) => HandledException("wrapper", source, reason, KivoDispatcher.WrapperVersion, about, message);

    /// <summary>Removes all characters that JSON would have to escape.</summary>
    public static string? RemoveInvalidJsonFieldSymbols(string? text) =>
        text is null
            ? null
            : string.Concat(text.Where(letter => !SpecialCharacters.Contains(letter, StringComparison.Ordinal)));

    /// <summary>Returns the parameters as a JSON object, or null if there are none.</summary>
    public static string? DictionaryToJson(IReadOnlyDictionary<string, object?>? parameters)
    {
        if (parameters is null or { Count: 0 })
            return null;
        var json = new StringBuilder("{");
        foreach (var (key, value) in parameters)
            EventJson.Add(json, key, value);
        return json.Append('}').ToString();
    }
}
