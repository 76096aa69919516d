using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Content;

/// <summary>Returns what is wrong with a pack, or null if it is valid. Can be called on any thread.</summary>
public delegate string? PackCheck(string name, byte[] pack);

/// <summary>
/// Checks packs by reading them completely with the game's own reader. Any other check could accept packs that fail
/// later, while the player uses them.
/// </summary>
public static class PackChecks
{
    /// <summary>Checks a pack with levels or texts. Returns what is wrong with it, or null if it is valid.</summary>
    public static string? Package(byte[] pack)
    {
        using var package = new KPKPackageParser();
        return !package.Initialize(pack) ? "The file is not a package"
            : package.CanReadAll() ? null
            : "The package is damaged";
    }

    /// <summary>
    /// Checks a pack with templates and pictures. Returns what is wrong with it, or null if it is valid.
    /// </summary>
    public static string? Bundle(byte[] pack)
    {
        try
        {
            World.Current.Assets.Check(pack);
            return null;
        }
        catch (AssetException problem)
        {
            return problem.Message;
        }
    }
}
