/*
 * Gives tests of saved data a world with its services and a temporary folder that stays when the
 * world is replaced. The constructor calls Begin, which creates World, Store and Bound, and
 * Restart disposes the world and calls Begin again on the same folder. Problems and Settings
 * belong to the test object, so they are kept across a restart. Dispose ends the world before it
 * deletes the folder.
 */
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>A run with the services that save things, and a folder that outlives it.</summary>
public abstract class SavesTest : IDisposable
{
    private readonly string _home = Directory.CreateTempSubdirectory("kivo").FullName;
    private protected readonly List<string> Problems = [];

    protected SavesTest() => Begin();

    private protected World World { get; private set; } = null!;
    private protected KivoChessBinaryFileDataProvider Store { get; private set; } = null!;
    private protected PrefsDataProvider Settings { get; } = new(new GeneralJsonProvider());
    private protected Services Bound { get; private set; } = null!;

    public virtual void Dispose()
    {
        World.Dispose();
        Directory.Delete(_home, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <summary>Ends the run and begins the next one.</summary>
    private protected void Restart()
    {
        World.Dispose();
        Begin();
    }

    /// <summary>The folder of the save files.</summary>
    private protected string Folder => Path.Combine(_home, "data", "save");

    /// <summary>
    /// Calls Finish on the world's files before it lists the names in ordinal order. A folder that
    /// does not exist yet gives an empty array.
    /// </summary>
    private protected string[] Files
    {
        get
        {
            World.Files.Finish();
            return Directory.Exists(Folder) ? [.. Directory.GetFiles(Folder).Select(path => Path.GetFileName(path)).Order(StringComparer.Ordinal)] : [];
        }
    }

    /// <summary>
    /// Writes past Store, so a test can choose the exact bytes. An existing file of that name is
    /// replaced.
    /// </summary>
    private protected void WriteFile(string key, byte[] bytes)
    {
        Directory.CreateDirectory(Folder);
        File.WriteAllBytes(Path.Combine(Folder, key), bytes);
    }

    private void Begin()
    {
        World = new(new() { Home = _home, Clock = new(), Window = new("test", Offscreen: true), Seed = 1 });
        // Each new world needs its own subscription, and all of them add to the same list.
        World.Log.Written += line => Problems.Add(line.Text);
        Store = new(ApplicationUtils.SaveDirectory, new KivoChessSerializer());
        Bound = new Node("Services").Add<Services>();
    }

    /// <summary>What a run has anyway. A test binds what it needs beyond that.</summary>
    internal sealed class Services : ProjectContext
    {
        protected override void InitContainer()
        {
            Bind(new DifficultyProvider());
            Bind(new AvatarsProvider());
        }
    }
}
