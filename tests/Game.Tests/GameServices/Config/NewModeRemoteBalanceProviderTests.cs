/*
 * Checks that the balance provider reads its levels from the package that arrived last. A nested
 * fake service takes the provider's requests and keeps the success callback, so the test decides
 * when a package arrives and what it contains. The provider has to be initialized before a
 * delivery, because the callback comes from its request.
 */
using KivoChess.Content;
using KivoChess.Formats;
using KivoChess.Native;

namespace KivoChess.Game.Tests;

public sealed class NewModeRemoteBalanceProviderTests
{
    [Fact]
    public void Levels_come_from_the_last_downloaded_package()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        var service = new Service();
        var balance = new NewModeRemoteBalanceProvider(MatchPlayer.Service<IKivoAppController>(), service);
        balance.Initialize();
        Assert.False(balance.TryGetLevelsData(out _));
        Assert.Equal(2, service.Asked); // the missing pack is requested again

        var path = Path.Combine(run.World.Files.Data, "balance.kpk");
        service.Deliver(path, 7);
        Assert.True(balance.TryGetLevelsData(out var levels));
        Assert.Equal(7, levels.LevelsConfiguration.Single().BotDifficulty);
        // The package contains just the levels, so challenges are not found, but a fallback
        // position is still available.
        Assert.False(balance.TryGetChallengesData(out _));
        Assert.NotEmpty(balance.GetChallengeFallbackFen());

        // The path stays the same and the content changes, so levels remembered from the first
        // delivery would fail here.
        service.Deliver(path, 9);
        Assert.True(balance.TryGetLevelsData(out levels));
        Assert.Equal(9, levels.LevelsConfiguration.Single().BotDifficulty);

        File.WriteAllBytes(path, [1, 2, 3]);
        // The callback is called directly, because Deliver would overwrite the broken file with a
        // valid package. The levels read before must not survive it.
        service.Arrive!(path);
        Assert.False(balance.TryGetLevelsData(out _));
    }

    private sealed class Service : IResourceFiles
    {
        public int Asked { get; private set; }
        public Action<string>? Arrive { get; private set; }

        public void Deliver(string path, byte difficulty)
        {
            var levels = new LevelsData { Version = 1, LevelsConfiguration = [new() { BotDifficulty = difficulty }] };
            File.WriteAllBytes(
                path,
                KpkPackageWriter.Pack(true, [("levelsBalance", new KivoChessSerializer().Serialize(levels))])
            );
            Arrive!(path);
        }

        public void GetResourcePathAsync(
            string resourceId,
            Action<string> onSuccess,
            Action onFailed,
            Action<string> onRetrySuccess,
            int priority
        )
        {
            Assert.Equal("ab_newmodes_pack", resourceId);
            Asked++;
            Arrive = onSuccess;
        }

        public bool IsResourceCached(string resourceId) => false;

        /// <summary>
        /// The assignment yields null, so the expression sets the out parameter and returns false
        /// in one step.
        /// </summary>
        public bool GetResourcePath(string resourceId, out string? resourcePath) => (resourcePath = null) is not null;

        public void InvalidateResource(string resourceId) { }
    }
}
