using KivoChess.Core;
using KivoChess.Native;

namespace KivoChess.GameServices;

/// <summary>When an interstitial may come in the middle of a game.</summary>
public sealed class GsInterDataProvider
{
    private readonly ConfigWrapper _configWrapper = Service<ConfigWrapper>();
    private readonly GameProfileManager _gameProfileManager = Service<GameProfileManager>();
    private int _gsInterDelay, _gsInterMinSolved;

    public GsInterDataProvider()
    {
        Service<IConfigController>().ConfigUpdated += GetGsInterParams;
        GetGsInterParams();
    }

    public bool GsInterEnabled { get; private set; }

    /// <summary>A face says something before it comes.</summary>
    public bool GsInterEmojiEnabled { get; private set; }

    /// <summary>Unix seconds of the last show, or of the last time that the wait began anew.</summary>
    public long GsInterTimestamp { get; set; }

    public int GsInterShowAttempts { get; set; }

    /// <summary>The clock may be set in either direction while the game runs.</summary>
    public bool IsGsInterReady => Math.Abs(SecondsNow - GsInterTimestamp) >= _gsInterDelay && _gameProfileManager.TotalFinishedRounds >= _gsInterMinSolved;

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
