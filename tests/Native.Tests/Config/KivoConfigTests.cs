/*
 * Feeds configurations to a KivoConfig as the native module would and checks when they take
 * effect. The constructor attaches the listeners and starts the three-second wait, so each test
 * begins with a config that is not ready yet. Send wraps the configuration in a message; one with
 * the app's own version can be read at once, others wait for the time limit. Problems show up as
 * analytics events of the phone.
 */
using System.Text.Json;

namespace KivoChess.Native.Tests;

/// <summary>Checks when a configuration is used, and which values can be read from it.</summary>
public sealed class KivoConfigTests : IDisposable
{
    private readonly Phone _phone = new();
    private readonly List<string> _notices = [];
    private readonly KivoConfig _config = new();

    public KivoConfigTests()
    {
        _config.Initialized += _ => _notices.Add("ready");
        _config.ConfigUpdated += () => _notices.Add("updated");
        _config.Initialize();
    }

    public void Dispose() => _phone.Dispose();

    /// <param name="arrivals">Time in seconds, version and value of each configuration.</param>
    /// <param name="expected">Events in each second, and the value after it.</param>
    [Theory]
    [InlineData("1 own 5", "| ready updated 5 | 5 | 5 | 5 ")]
    [InlineData("1 old 5", "|  | | ready updated 5 | 5 ")]
    [InlineData("1 old 5, 2 old 6", "|  | | ready updated 6 | 6 ")]
    [InlineData("1 old 5, 2 own 6", "|  | ready updated 6 | 6 | 6 ")]
    [InlineData("", "|  | | ready updated - | - ")]
    [InlineData("4 old 5", "|  | | ready updated - | updated 5 ")]
    public void A_configuration_is_used_after_three_seconds_or_at_once_if_it_is_for_this_version(
        string arrivals,
        string expected
    )
    {
        // A round has 61 frames, with arrivals after the 59th. For "1 old 5, 2 old 6" the first
        // two rounds stay empty and the third gives "ready updated 6", since the later one
        // replaces the earlier. An arrival in round 4 gives "updated" without a second "ready".
        var told = "";
        for (var second = 1; second <= 4; second++)
        {
            _phone.Run.Frames(59);
            foreach (
                var arrival in arrivals
                    .Split(", ", StringSplitOptions.RemoveEmptyEntries)
                    .Select(arrival => arrival.Split(' '))
            )
                if (arrival[0] == $"{second}")
                    Send(arrival[1] == "own" ? OwnVersion : "0.9", $"\"value\":{arrival[2]}");
            _phone.Run.Frames(2);
            // The value is read only once the config is initialized, because GetConfigValue throws
            // before that.
            told +=
                $"| {string.Join(" ", _notices)} {(_config.IsInitialized ? _config.GetConfigValue("value", "-") : "")} ";
            _notices.Clear();
        }
        Assert.Equal(Words(expected), Words(told));

        static string Words(string text) => string.Join(" ", text.Split(' ', StringSplitOptions.RemoveEmptyEntries));
    }

    [Theory]
    [InlineData("", "no_data", "empty config json from module")]
    [InlineData("{\"a\":", "parse_error", "_configJson")]
    [InlineData("[1]", "parse_error", "_configJson")]
    public void Default_values_are_used_without_a_readable_configuration(string config, string reason, string about)
    {
        // Even a call with a default value throws while the config is not ready. After the wait,
        // the same call returns the 7.
        Assert.Throws<KivoInitializationException>(() => _config.GetConfigValue("a", 7));
        Send(config);
        Assert.Contains(reason, Assert.Single(_phone.Events));
        Assert.Contains(about, _phone.Events[0]);
        _phone.Run.Seconds(3.1);
        Assert.Equal((7, null), (_config.GetConfigValue("a", 7), _config.GetParamDictionaryJson()));
    }

    [Fact]
    public void Values_are_converted_to_the_requested_type_or_count_as_missing()
    {
        Send(OwnVersion, """ "number":5, "flag":true, "text":"12", "nothing":null, "object":{"Level":3} """);
        Assert.Equal((5, "5", 5f), (Get<int>("number"), Get<string>("number"), Get<float>("number")));
        Assert.Equal((true, "12", 12), (Get<bool>("flag"), Get<string>("text"), Get<int>("text")));
        Assert.Equal(3, Get<Settings>("object")!.Level);
        // A missing key, a null and a name in the wrong case count as absent without any analytics
        // event.
        Assert.False(Has<int>("missing") || Has<string>("nothing") || Has<int>("Number"));
        Assert.Empty(_phone.Events);

        // Here the key exists but its value does not fit the type, so each attempt also sends an
        // event that names the key.
        Assert.False(Has<bool>("number") || Has<int>("flag") || Has<int>("object"));
        Assert.Equal(
            ["number", "flag", "object"],
            _phone.Events.Select(line => line.Split("\"object\":\"")[1].Split('"')[0])
        );

        T? Get<T>(string key) => _config.GetConfigValue<T?>(key, default);
        bool Has<T>(string key) => _config.TryGetValue<T>(key, out _);
    }

    private string OwnVersion => _phone.Run.World.Options.AppVersion;

    private void Send(string version, string values) => Send($$"""{"config_app_version":"{{version}}",{{values}} }""");

    /// <summary>
    /// The configuration is a JSON text inside another JSON text. Without the escaping, its first
    /// quote would end the outer string.
    /// </summary>
    private void Send(string config) =>
        _phone.Say("EConfigReceived", $$"""{"config":"{{JsonEncodedText.Encode(config)}}"}""");

    private sealed class Settings
    {
        /// <summary>
        /// A public field and not a property, so the test also shows that fields are filled.
        /// </summary>
        public int Level;
    }
}
