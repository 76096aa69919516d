using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.Json;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// Reads the remote configuration. The native side first sends the one saved in the last run, and new values a little
/// later. A configuration is therefore used only after a short wait, unless it was made for this release. If there is
/// none after the wait, the game uses its default values.
/// </summary>
public sealed class KivoConfig : EInitializeBase, IConfigController
{
    private const string Tag = "[config]";
    private const string VersionKey = "config_app_version";
    private const float UpdateTimeout = 3;

    private readonly ConfigDataUpdaterAndroid _implementation = new();
    private readonly ConfigTimeoutHandler _timeoutHandler = new();
    private readonly GeneralJsonProvider _objects = new();
    private bool _isConfigLoaded;
    private bool _isStarted;
    private string? _configJson;
    private Dictionary<string, JsonElement>? _config;

    /// <summary>
    /// Starts the time limit for the configuration. It cannot wait for <see cref="OnInitialize"/>, which is called
    /// later.
    /// </summary>
    public KivoConfig()
    {
        WrapperContext.Bind<IConfigController>(this);
        WrapperContext.Bind(_timeoutHandler);
        _timeoutHandler.TimeoutReached += OnTimeout;
        _timeoutHandler.Start(UpdateTimeout);
    }

    public event Action? ConfigUpdated;

    public bool IsConfigLoaded() => _isConfigLoaded && _timeoutHandler.IsFinished;

    public string? GetParamDictionaryJson() => _configJson;

    public T GetConfigValue<T>(string name, T defaultValue) =>
        TryGetValue<T>(name, out var value) ? value : defaultValue;

    /// <summary>Finds a value. A value that does not fit the type is reported and counts as missing.</summary>
    public bool TryGetValue<T>(string key, [MaybeNullWhen(false)] out T value)
    {
        if (!IsInitialized)
            throw new KivoInitializationException("Wait for ConfigUpdated event");
        value = default;
        if (_config is null || !_config.TryGetValue(key, out var json) || json.ValueKind == JsonValueKind.Null)
            return false;
        try
        {
            value = Convert<T>(json);
            return true;
        }
        catch (Exception problem)
        {
            KivoLaneAnalytics.WrappersException(Tag, HandledExceptionReason.parse_error, key, problem.Message);
            return false;
        }
    }

    protected override void OnInitialize()
    {
        _isStarted = true;
        _implementation.Initialize(OnConfigUpdated);
        InvokeConfigUpdate();
    }

    private void OnConfigUpdated(string? json)
    {
        _configJson = null;
        _config = null;
        if (string.IsNullOrEmpty(json))
            KivoLaneAnalytics.WrappersException(
                Tag,
                HandledExceptionReason.no_data,
                null,
                "empty config json from module"
            );
        else
        {
            try
            {
                _config = Parse(json);
                _configJson = json;
            }
            catch (JsonException problem)
            {
                KivoLaneAnalytics.WrappersException(
                    Tag,
                    HandledExceptionReason.parse_error,
                    "_configJson",
                    problem.Message
                );
            }
        }
        _isConfigLoaded = true;
        if (IsForThisVersion())
            _timeoutHandler.Stop();
        InvokeConfigUpdate();
    }

    private void OnTimeout()
    {
        _timeoutHandler.TimeoutReached -= OnTimeout;
        if (!_isConfigLoaded)
            World.Current.Log.Warn("No remote configuration was received in time, so the game uses its default values");
        InvokeConfigUpdate();
    }

    private void InvokeConfigUpdate()
    {
        if (!_isStarted || !_timeoutHandler.IsFinished)
            return;
        if (!IsInitialized)
            SetInitialized();
        World.Current.Log.Notify(ConfigUpdated, static listener => listener());
    }

    private bool IsForThisVersion() =>
        _config is not null
        && _config.TryGetValue(VersionKey, out var version)
        && version.ToString() == World.Current.Options.AppVersion;

    private static Dictionary<string, JsonElement> Parse(string json)
    {
        using var document = JsonDocument.Parse(json);
        if (document.RootElement.ValueKind != JsonValueKind.Object)
            throw new JsonException("The configuration is not a JSON object");
        Dictionary<string, JsonElement> values = [];
        foreach (var value in document.RootElement.EnumerateObject())
            values[value.Name] = value.Value.Clone();
        return values;
    }

    /// <summary>
    /// Converts a value. Numbers and bools may also be sent as text, but a number is not accepted as a bool, nor an
    /// object as a number.
    /// </summary>
    private T Convert<T>(JsonElement json) =>
        json.ValueKind switch
        {
            JsonValueKind.Object or JsonValueKind.Array when !ValueConverter.IsSimpleType(typeof(T)) =>
                _objects.FromJson<T>(json.GetRawText())!,
            JsonValueKind.String => As<T>(json.GetString()!),
            JsonValueKind.True or JsonValueKind.False when typeof(T) == typeof(bool) || typeof(T) == typeof(string) =>
                As<T>(json.GetBoolean()),
            JsonValueKind.Number when typeof(T) != typeof(bool) => As<T>(json.GetRawText()),
            _ => throw new FormatException($"{json.GetRawText()} cannot be converted to {typeof(T).Name}"),
        };

    private static T As<T>(object value) =>
        (T)System.Convert.ChangeType(value, typeof(T), CultureInfo.InvariantCulture);
}
