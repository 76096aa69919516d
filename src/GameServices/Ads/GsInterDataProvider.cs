using KivoChess.Core;
using KivoChess.Native;

namespace KivoChess.GameServices;

/// <summary>Decides when an interstitial ad may interrupt a game.</summary>
public sealed class GsInterDataProvider
{
    private readonly ConfigWrapper _configWrapper = Service<ConfigWrapper>();
    private readonly GameProfileManager _gameProfileManager = Service<GameProfileManager>();
    private int _gsInterDelay;
    private int _gsInterMinSolved;

    public GsInterDataProvider()
    {
        Service<IConfigController>().ConfigUpdated += GetGsInterParams;
        GetGsInterParams();
    }

    public bool GsInterEnabled { get; private set; }

    /// <summary>Whether a message with an emoji praises the player before the ad.</summary>
    public bool GsInterEmojiEnabled { get; private set; }

    /// <summary>Time of the last ad, or of the last failure to show one, in Unix seconds.</summary>
    public long GsInterTimestamp { get; set; }

    public int GsInterShowAttempts { get; set; }

    /// <summary>
    /// Whether enough time has passed since the last ad, and the player has finished enough rounds. A last ad in the
    /// future counts like one in the past, because the clock may have been set back.
    /// </summary>
    public bool IsGsInterReady =>
        Math.Abs(SecondsNow - GsInterTimestamp) >= _gsInterDelay
        && _gameProfileManager.TotalFinishedRounds >= _gsInterMinSolved;

    private static long SecondsNow => new DateTimeOffset(ETime.UtcNow, TimeSpan.Zero).ToUnixTimeSeconds();

    public void SetGsInterTimestamp() => GsInterTimestamp = SecondsNow;

    private void GetGsInterParams()
    {
        GsInterEnabled = _configWrapper.GetValue("gsinter_enable", 1, IsSwitch) == 1;
        GsInterEmojiEnabled = _configWrapper.GetValue("gsinter_emoji_enable", 1, IsSwitch) == 1;
        _gsInterDelay = _configWrapper.GetValue("gsinter_delay", 240, IsCount);
        _gsInterMinSolved = _configWrapper.GetValue("gsinter_min_solved", 1, IsCount);

        static bool IsSwitch(int value) => value is 0 or 1;
        static bool IsCount(int value) => value >= 0;
    }
}
