using System.Globalization;

namespace KivoChess.Engine;

/// <summary>
/// Writes the log to a file, for players who start the game from their desktop and never see standard error. The file
/// contains one run and has a limited size. The file of the previous run is kept beside it. Callable from any thread.
/// </summary>
internal sealed class LogFile : IDisposable
{
    private const string Name = "log.txt";
    private const string PreviousName = "log-before.txt";
    private const int MaxCharacters = 512 * 1024;

    private readonly StreamWriter _file;
    private int _charactersLeft = MaxCharacters;

    private LogFile(StreamWriter file) => _file = file;

    /// <summary>Creates the file. Returns null if that is impossible, because the game also works without it.</summary>
    public static LogFile? Open(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            var path = Path.Combine(folder, Name);
            if (File.Exists(path))
                File.Move(path, Path.Combine(folder, PreviousName), overwrite: true);
            return new(
                new(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite)) { AutoFlush = true }
            );
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>
    /// Adds a line until the maximum size is reached. Later lines are dropped, because the first ones are the most
    /// useful.
    /// </summary>
    public void Add(string line)
    {
        lock (_file)
        {
            if (_charactersLeft <= 0)
                return;
            _charactersLeft -= line.Length;
#pragma warning disable RS0030     // the player's own time, whatever the game's clock is set to
            var now = DateTime.Now;
#pragma warning restore RS0030
            try
            {
                _file.WriteLine(
                    string.Create(
                        CultureInfo.InvariantCulture,
                        $"{now:yyyy-MM-dd HH:mm:ss} "
                            + $"{(_charactersLeft > 0 ? line : "The log ends here, because it is too long.")}"
                    )
                );
            }
            catch (Exception problem) when (problem is IOException or ObjectDisposedException)
            {
                _charactersLeft = 0;
            }
        }
    }

    public void Dispose()
    {
        lock (_file)
        {
            _charactersLeft = 0;
            try
            {
                _file.Dispose();
            }
            catch (IOException) { } // the disk is full
        }
    }
}
