/*
 * Keeps the raw bytes of the last pack that was read and parses the levels and the challenges from
 * it separately, each on first request. Initialize starts the first download; later ones follow
 * from a new session or from a request made while there is no pack. Each newly read pack clears
 * both parsed results, so the next request reads from the new bytes.
 */
using System.Diagnostics.CodeAnalysis;
using KivoChess.Content;
using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Native;

namespace KivoChess.GameServices;

/// <summary>
/// Provides levels and challenges that can change without a new version of the game. They are in one pack, which is
/// downloaded at the start and in every new session. Without a valid pack, callers use the levels that come with the
/// game.
/// </summary>
public sealed class NewModeRemoteBalanceProvider(IKivoAppController appController, IResourceFiles resources)
{
    private const string RemoteBalanceKey = "ab_newmodes_pack";
    private const string LevelsBalanceKey = "levelsBalance";
    private const string ChallengesBalanceKey = "challengesBalance";

    /// <summary>
    /// Used when no challenges have been parsed from the current pack, or when none of them has a
    /// position.
    /// </summary>
    private static readonly string[] _fallbackChallengesFen =
    [
        "8/4p1b1/bk6/3q4/3n1Q1B/1r6/2N2PPP/R3K1R1 w Q - 0 26",
        "r1bqkb1r/ppp2ppp/2n5/4p3/2p1N3/3P1N2/PPP2PPP/R1BQK2R w KQkq - 0 7",
        "rnb1kbnr/ppp2p2/8/P2q2pp/3p1P2/8/1PP1P1PP/R1BQKBNR w KQkq - 0 7",
        "3k2n1/8/3P4/4pb2/8/2p2r2/P1R2P1P/4KR2 w - - 0 27",
        "r3k1nB/8/8/8/5P1p/p2b3P/5P2/3K3R w q - 0 27",
        "rnb1kb1r/p1ppqppp/8/3n4/1p3P2/5K2/PPP3PP/RN1Q1BNR w kq - 0 10",
        "1n1kr3/1pp5/5n2/1N1p4/8/1B4Pb/P2P3P/2RK4 w - - 0 24",
        "rnb1kbnr/1ppp1pp1/8/7p/4q1P1/P1P2N2/P3B2P/RNBQK2R w KQkq - 0 13",
        "1n5B/3k4/8/6Np/7P/1p2K2R/8/1q6 w - - 0 27",
    ];

    private byte[]? _remoteKpkBalances;
    private LevelsData? _levelsData;
    private ChallengesData? _challengesData;

    public void Initialize()
    {
        appController.SessionStateChanged += state =>
        {
            // Refreshes only a pack that has already been read. Until then, TryGet repeats the
            // request.
            if (state == KivoSessionState.started && _remoteKpkBalances is not null)
                UpdateRemoteBalance();
        };
        UpdateRemoteBalance();
    }

    public bool TryGetLevelsData([NotNullWhen(true)] out LevelsData? data) =>
        TryGet(LevelsBalanceKey, ref _levelsData, out data);

    public bool TryGetChallengesData([NotNullWhen(true)] out ChallengesData? data) =>
        TryGet(ChallengesBalanceKey, ref _challengesData, out data);

    /// <summary>Returns a position for a challenge whose own position cannot be played.</summary>
    public string GetChallengeFallbackFen()
    {
        // Looks only at challenges that are already parsed and does not start parsing. OfType
        // drops challenges without a position.
        var fens = _challengesData
            ?.ChallengesConfiguration.Select(challenge => challenge.ChallengeFen)
            .OfType<string>()
            .ToArray();
        // The pattern covers both null and an empty array, so the random index below always has a
        // range to choose from.
        if (fens is not { Length: > 0 })
            fens = _fallbackChallengesFen;
        return fens[World.Current.Random.Next(fens.Length)];
    }

    private void UpdateRemoteBalance() =>
        resources.GetResourcePathAsync(RemoteBalanceKey, LoadPackage, static () => { }, LoadPackage, priority: 0);

    private void LoadPackage(string path)
    {
        // If the file cannot be read, the previous pack and its parsed data stay in use.
        if (World.Current.Files.Read(path) is not { } package)
            return;
        _remoteKpkBalances = package;
        _levelsData = null;
        _challengesData = null;
    }

    private bool TryGet<T>(string key, ref T? cached, [NotNullWhen(true)] out T? data)
        where T : class
    {
        // Only starts the request. This call still returns false, even if the pack arrives at
        // once, because parsing happens on a later call.
        if (_remoteKpkBalances is null)
            UpdateRemoteBalance();
        else if (cached is null)
        {
            using var parser = new KPKPackageParser(problem => World.Current.Log.Error(problem, this));
            // If the record is missing, the cached value stays null and the next call parses the
            // pack again.
            if (parser.Initialize(_remoteKpkBalances) && parser.ResourceBytes(HashValue.Hash(key)) is { } record)
                KivoChessSerializer.TryDeserialize(record, out cached, out _);
        }
        data = cached;
        return data is not null;
    }
}
