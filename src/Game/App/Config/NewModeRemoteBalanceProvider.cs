using System.Diagnostics.CodeAnalysis;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>
/// Levels and challenges that the maker can change without a new version. There is no content service to fetch them from yet, so
/// nothing has come, and callers take what ships with the game.
/// </summary>
public sealed class NewModeRemoteBalanceProvider
{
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

    public bool TryGetLevelsData([NotNullWhen(true)] out LevelsData? data) => (data = null) is not null;
    public bool TryGetChallengesData([NotNullWhen(true)] out ChallengesData? data) => (data = null) is not null;

    /// <summary>Where a challenge's own position cannot be played.</summary>
    public string GetChallengeFallbackFen() => _fallbackChallengesFen[World.Current.Random.Next(_fallbackChallengesFen.Length)];
}
