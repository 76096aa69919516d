/*
 * Starts a test run with a store, the basic services and a simulated phone, and ends it after the
 * test. The constructor passes Begin to TestRun.Start, and Begin fills Store and Bound for the
 * world it receives. Tests then work through Games, Matches and Store, and inspect the results
 * through Files and Problems.
 */
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Game.Tests;

/// <summary>Provides a run with the services that save data.</summary>
public abstract class SavesTest : IDisposable
{
    private protected readonly TestRun Run;
    private protected readonly SettingsStore Settings = new();
    private protected readonly List<string> Problems = [];

    /// <summary>
    /// Begin receives the world as an argument because World goes through Run, which is not
    /// assigned until Start returns.
    /// </summary>
    protected SavesTest() => Run = TestRun.Start(Begin);

    private protected World World => Run.World;
    private protected KivoChessBinaryFileDataProvider Store { get; private set; } = null!;
    private protected Services Bound { get; private set; } = null!;

    public void Dispose()
    {
        Run.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// Must be the same directory as ApplicationUtils.SaveDirectory, where the store writes.
    /// </summary>
    private protected string Folder => Path.Combine(World.Files.Data, "save");

    /// <summary>Names of the save files on the disk.</summary>
    private protected string[] Files
    {
        get
        {
            // Pending writes have to end first, or the list could miss files. Ordinal order makes
            // it comparable on every system.
            World.Files.Finish();
            return Directory.Exists(Folder)
                ? [.. Directory.GetFiles(Folder).Select(path => Path.GetFileName(path)).Order(StringComparer.Ordinal)]
                : [];
        }
    }

    /// <summary>
    /// Each access creates a new provider on the current Store, so nothing is remembered between
    /// two calls except by the store.
    /// </summary>
    private protected GameSaveProvider Games => new(Store);
    private protected MatchSaveProvider Matches => new(Store);

    private protected static KivoChessGame NewRound()
    {
        var match = new KivoChessMatch { ScoreToWin = 3 };
        // The round and its match refer to each other, and the assignment also yields the returned
        // round.
        return match.CurrentGame = new(0, match, startFromFen: false) { ChessGame = new ChessGame() };
    }

    private void Begin(World world)
    {
        // Subscribed before the store exists, so that errors during its creation count too.
        world.Log.Written += line =>
        {
            if (line.Level >= LogLevel.Error)
                Problems.Add(line.Text);
        };
        world.Native.Register("com.kivolane.wrappers.KivoUtils", new Phone());
        Store = new(ApplicationUtils.SaveDirectory, new KivoChessSerializer());
        Bound = new Node("Services").Add<Services>();
    }

    /// <summary>The services that every run has. A test adds the others that it needs.</summary>
    internal sealed class Services : ProjectContext
    {
        protected override void InitContainer()
        {
            Bind(new DifficultyProvider());
            Bind(new AvatarsProvider(new SettingsStore()));
            Bind(new NewModesLevelsProvider(NewModesType.Off));
            Bind<IKivoAppController>(new KivoAppController());
        }
    }

    /// <summary>A simulated phone that reports when the game was installed.</summary>
    private sealed class Phone : NativePlugin
    {
        public static long GetInstallDate() => 1_709_208_000_000;
    }
}
