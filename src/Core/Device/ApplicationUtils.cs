using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Folders of the game's files, and other functions of the platform. Callers must create a folder before they use it.
/// </summary>
public static class ApplicationUtils
{
    internal const string KivolaneData = "KivolaneData";

    public static string PersistentDirectory => World.Current.Files.Data;
    public static string SaveDirectory => FolderOf(FileDataType.GameSave);
    public static string OpsSaveDirectory => FolderOf(FileDataType.OpsSave);

    /// <summary>
    /// Folder for downloaded content. It is outside the folder for saved data, because content can be downloaded again.
    /// </summary>
    public static string AssetsDirectory => Path.Combine(Path.GetDirectoryName(PersistentDirectory)!, KivolaneData);
    public static string GameResources => FolderOf(FileDataType.GameContent);
    public static string OpsResources => FolderOf(FileDataType.OpsContent);

    private static string FolderOf(FileDataType type) =>
        FileBinaryDataProvider.GetPathForDataType(World.Current.Files, type);

    public static bool IsInternetConnection => World.Current.Network.Reachability != Reachability.None;

    /// <summary>
    /// Returns 1 if the second version is higher, -1 if the first is higher, and 0 if they are equal. Missing parts
    /// count as 0, an empty version is the lowest, and a part that is not a number is lower than any number.
    /// </summary>
    public static int CompareVersions(string? v1, string? v2)
    {
        if (string.IsNullOrEmpty(v1))
            return string.IsNullOrEmpty(v2) ? 0 : 1;
        if (string.IsNullOrEmpty(v2))
            return -1;
        string[] first = v1.Split('.');
        string[] second = v2.Split('.');
        for (var i = 0; i < Math.Max(first.Length, second.Length); i++)
        {
            int? one = Part(first, i);
            int? other = Part(second, i);
            if (one is null && other is null)
                return 0;
            if (one != other)
                return Nullable.Compare(other, one); // null is lower than any number
        }
        return 0;

        static int? Part(string[] parts, int i) =>
            i >= parts.Length ? 0
            : int.TryParse(parts[i], NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number
            : null;
    }

    public static bool CreateDirectory(string path, [NotNullWhen(false)] out Exception? exception)
    {
        exception = null;
        try
        {
            Directory.CreateDirectory(path);
        }
        catch (Exception problem)
        {
            exception = problem;
        }
        return exception is null;
    }

    /// <summary>Opens a web page in the browser. Refuses other addresses, because they could start a program.</summary>
    public static void OpenURL(string appUrl, string httpsUrl)
    {
        var isPage = Uri.TryCreate(httpsUrl, UriKind.Absolute, out var page) && page.Scheme is ("https" or "http");
        if (isPage && World.Current.Window.OpenPage(page!))
            World.Current.Log.Info($"Opened {page}");
        else
            World.Current.Log.Warn($"Cannot open '{httpsUrl}' in a browser");
    }

    public static bool IsCanOpenAppUrl(string appUrl) => true;

    public static bool IsBuildOrSimulator() => true;

    public static void Quit() => World.Current.Quit();

    public static void GoToBackground() => World.Current.Window.Minimise();

    public static void LeaveFullScreen()
    {
        if (World.Current.HasWindow)
            World.Current.Window.IsFullScreen = false;
    }

    public static int CalculateChecksum(string text) => CalculateChecksum(Encoding.UTF32.GetBytes(text));

    public static int CalculateChecksum(byte[] bytes)
    {
        byte sum = 0;
        foreach (var one in bytes)
            sum += one;
        return sum;
    }

    // These methods fail on purpose, to test whether the crash reporter notices.

    public static void TestNonfatal() => throw new InvalidOperationException("TestNonfatal");

    public static void TestAnr() => Thread.Sleep(7000);

    /// <summary>Throws on a separate thread, because the engine catches exceptions inside a frame.</summary>
    public static void TestCrash() =>
        new Thread(() => throw new InvalidOperationException("This is a test crash, ignore.")).Start();
}
