using KivoChess.Demo;
using KivoChess.Engine;
using KivoChess.GameServices;

namespace KivoChess.Desktop;

internal static class Program
{
    /// <summary>
    /// Whether the first frame was shown. Only errors before that are shown to the player. Later ones are logged.
    /// </summary>
    private static bool _isStartFinished;

    /// <summary>Checks the game's own files on another thread during the start.</summary>
    private static Task _fileCheck = Task.CompletedTask;

    private static int Main(string[] words)
    {
        // Has to be the first listener, because others may hang while they save data.
        AppDomain.CurrentDomain.UnhandledException += static (_, _) => ExitTimeout.Start(isCrash: true);
        LinuxLibraries.AllowMissingCultures();
        ParentConsole.Attach();
        NativeMemory.ReturnPictureMemoryWhenFreed();
        _fileCheck = Task.Run(InstalledFiles.Check);
        try
        {
            return Start(words);
        }
        catch (Exception trouble) when (IsStartFailure(trouble))
        {
            return FatalMessage.Show((trouble as DamagedInstallationException ?? new(trouble)).Message);
        }
        finally
        {
            ExitTimeout.Start();
        }
    }

    /// <summary>
    /// Returns whether an error has prevented the start. The full error is logged, because the player sees only one
    /// sentence.
    /// </summary>
    private static bool IsStartFailure(Exception trouble)
    {
        Task.WaitAny(_fileCheck);
        if (trouble is DamagedInstallationException || _fileCheck.IsFaulted)
            return true; // not logged, because without all its files the game may have no log
        if (!_isStartFinished)
            World.CurrentOrNull?.Log.Error(trouble);
        return !_isStartFinished;
    }

    private static int Start(string[] words)
    {
        StartOptions options;
        try
        {
            options = StartOptions.Read(words);
        }
        catch (FormatException mistake)
        {
            Console.Error.WriteLine(mistake.Message);
            return 2;
        }
        if (options.Help)
        {
            Console.Write(StartOptions.HelpText);
            return 0;
        }
        if (LinuxLibraries.DescribeMissing() is { } library)
            return FatalMessage.Show(library);
        try
        {
            return options.Demo ? PlayDemo(options) : Play(options);
        }
        catch (NoDisplayException missing)
        {
            return FatalMessage.Show(missing.Message);
        }
    }

    private static int Play(StartOptions options)
    {
        var home = new Files(options.Data).Home;
        using var folder = FolderLock.Take(home, out var isTaken);
        if (isTaken)
            return ShowRunningGame(options, home);
        // Each new start leaves out more saved data: first the settings file, so that its copy is used, then also the
        // copy, and finally the whole folder.
        foreach (var brokenFile in (string?[])[null, "store.json", "store.json", ""])
            if (!Play(options, home, folder, brokenFile))
                break;
        return 0;
    }

    /// <param name="brokenFile">
    /// Saved file or folder that is not used this time, because the previous start may have failed with it. Null at the
    /// first start.
    /// </param>
    /// <returns>Whether the start has failed and the player wants to try again.</returns>
    private static bool Play(StartOptions options, string home, FolderLock? folder, string? brokenFile)
    {
        Task.Run(BuiltInService.WarmUp);
        using var world = Open(options, options.Device, home);
        world.Log.WriteToFolder(home);
        AppDomain.CurrentDomain.UnhandledException += (_, end) => world.Log.Error((Exception)end.ExceptionObject);
        world.Files.FinishInterruptedChanges();
        if (brokenFile is not null)
            world.Files.SetAside(brokenFile, "the game could not start with it");
        if (options.Landscape)
            world.Screen.Rotate(Orientation.Landscape);
        using var service = options.Service is null ? BuiltInService.Open(world) : null;
        world.Network.Service = options.Service ?? service?.Address;
        var app = new ChessApp
        {
            Ads = options.Ads,
            Link = options.Link,
            Features = (world.Network.Service is { } address ? GameFeatures.All(address) : new()) with
            {
                TesterPanels = options.TesterPanels,
            },
        };
        app.Begin(world);
        if (folder is not null)
            world.Start(folder.AnswerCalls(world, app.Open));
        world.Run();
        return app.HasShownNothing ? throw new DamagedInstallationException() : app.ShouldRestartWithoutDamagedFiles;
    }

    /// <summary>
    /// Runs the demo. It has a data folder of its own, so that it can run at the same time as the game.
    /// </summary>
    private static int PlayDemo(StartOptions options)
    {
        using var world = Open(options, DeviceProfile.Desk, options.Data);
        new DemoApp().Begin(world);
        world.Run();
        return 0;
    }

    private static World Open(StartOptions options, DeviceProfile device, string? home)
    {
        if (!Directory.Exists(new Files(home).Shipped))
            throw new DamagedInstallationException();
        _fileCheck.GetAwaiter().GetResult(); // has to be finished before the game writes any file
        // Fails now if the text library is missing, because all pages would be without text.
        using (new HarfBuzzSharp.Buffer()) { }
        var world = new World(
            new()
            {
                Profile = device,
                Home = home,
                Language = options.Language,
                Dark = options.Dark,
                Window = new(
                    "Chess",
                    Gpu: options.Gpu,
                    Typing: options.TesterPanels,
                    FollowsMonitor: device.CanRotate && !options.Landscape
                ),
            }
        );
        world.Start(FinishStart(world));
        return world;
    }

    /// <summary>Sets the icon only after the first frame, so that the game starts faster.</summary>
    private static IEnumerator<Wait> FinishStart(World world)
    {
        yield return Wait.EndOfFrame;
        _isStartFinished = true;
        world.Window.SetIcon(world.Assets.Load<Picture>("art/logo"));
    }

    private static int ShowRunningGame(StartOptions options, string home)
    {
        var isShown = FolderLock.CallOwner(home, options.Link);
        if (!isShown && FolderLock.IsFree(home))
            return Play(options); // the other process has ended meanwhile, so this one can start the game
        if (!isShown)
            return FatalMessage.Show(
                "The game is running already and does not respond.\nIt may still be saving your progress. "
                    + $"Then it will close soon.\nIts data is in {home}"
            );
        Console.Error.WriteLine("The game is running already, and was asked to come to the front.");
        return 0;
    }
}
