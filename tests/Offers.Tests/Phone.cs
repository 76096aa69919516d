/*
 * Runs a test world in which one object stands for several native plugins, because the phone
 * registers itself under each plugin name. Calls from the game are either recorded in Calls or
 * answered from properties that a test sets. In the other direction, Configure and
 * ReportVideoStates send messages to the game through SendMessage. The constructor starts the run
 * first, then initializes Utils and Config, and only then sends the first configuration.
 */
using System.Text.Json;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Offers.Tests;

/// <summary>
/// Simulates a phone with the native services that offers need. Tests set how these services respond.
/// </summary>
public sealed class Phone : NativePlugin, IDisposable
{
    /// <summary>
    /// The first tag also becomes the language of the run, while GetPreferredLanguages reports the
    /// whole list in this order.
    /// </summary>
    private readonly string[] _languages;

    /// <param name="languages">Languages from the phone's settings, separated by commas.</param>
    public Phone(string languages = "en", Reachability network = Reachability.Local)
    {
        _languages = languages.Split(',');
        Run = TestRun.Start(
            world =>
            {
                // Builds names such as com.kivolane.ads.engine.AdsPlugin from "ads".
                foreach (var module in new[] { "ads", "analytics", "config" })
                    world.Native.Register(
                        $"com.kivolane.{module}.engine.{char.ToUpperInvariant(module[0])}{module[1..]}Plugin",
                        this
                    );
                foreach (
                    var module in new[] { "engine.RateUsHelper", "rate.engine.RateDialogPlugin", "wrappers.KivoUtils" }
                )
                    world.Native.Register("com.kivolane." + module, this);
            },
            options: new() { Language = _languages[0], Reachability = network }
        );
        Utils = new();
        Config = new();
        Settings = new(new GeneralJsonProvider());
        Utils.Initialize();
        Config.Initialize();
        // Without values the message holds only config_app_version, since the comma is added only
        // when there is text to follow it.
        Configure("");
    }

    public TestRun Run { get; }
    public World World => Run.World;
    public KivoUtils Utils { get; }
    public KivoConfig Config { get; }
    public PrefsDataProvider Settings { get; }

    /// <summary>Analytics events and important native calls, in their order.</summary>
    public List<string> Calls { get; } = [];

    public TimeSpan? SinceCrash { get; set; }
    public bool HasVideo { get; set; }

    /// <param name="values">Remote settings, as the content of a JSON object.</param>
    public void Configure(string values) =>
        SendMessage(
            "EConfigReceived",
            "config",
            $$"""{"config_app_version":"{{World.Options.AppVersion}}"{{(values.Length > 0 ? "," : "")}}{{values}} }"""
        );

    /// <summary>Reports states of the video, as the ads service does.</summary>
    public void ReportVideoStates(params string[] states)
    {
        // Each state gets a frame of its own, so the game handles one before the next is sent.
        foreach (var state in states)
            SendMessage("EARewardedStateChanged", "state", state);
    }

    /// <summary>Returns all calls since the last time.</summary>
    public string[] TakeCalls()
    {
        // The copy must come before Clear, which empties the list that Calls keeps for the whole
        // test.
        string[] told = [.. Calls];
        Calls.Clear();
        return told;
    }

    public void AnalyticsSendEvent(string name, string json) => Calls.Add($"{name} {json}");

    public void OpenAppInPlayStore(string app) => Calls.Add($"store {app}");

    public void ShowRateUsDialog() => Calls.Add("dialog");

    public void ConfigInit() { }

    public void RateInit() { }

    /// <summary>
    /// Sends the answer without running a frame, so the caller has to run one to receive it.
    /// </summary>
    public void AdsInit(string settings) => Send("EASdkInitialized", "{}");

    public void EnableRewarded() { }

    public bool IsRewardedCached(string placement) => HasVideo;

    public bool ShowRewarded(string placement) => HasVideo;

    public long GetLastAnrTimeInterval() => -1;

    /// <summary>
    /// Cuts off parts of a second: two days give 172800, and null gives -1.
    /// </summary>
    public long GetLastCrashTimeInterval() => (long)(SinceCrash?.TotalSeconds ?? -1);

    /// <summary>
    /// For "de-DE,fr" the entries are de with country DE, and fr with an empty country, because a
    /// missing part is written as nothing.
    /// </summary>
    public string GetPreferredLanguages() =>
        $$"""{"Languages":[{{string.Join(',', _languages.Select(tag => tag.Split('-')).Select(parts => $$"""{"Code":"{{parts[0]}}","Country":"{{parts.ElementAtOrDefault(1)}}"}"""))}}]}""";

    public void Dispose() => Run.Dispose();

    /// <summary>
    /// The value is escaped because a configuration is itself JSON inside a JSON string. Message
    /// and field are inserted as they are.
    /// </summary>
    private void SendMessage(string message, string field, string value)
    {
        Send(message, $$"""{"{{field}}":"{{JsonEncodedText.Encode(value)}}"}""");
        Run.Frames(1);
    }
}
