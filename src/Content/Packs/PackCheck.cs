using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Content;

/// <summary>Says what is wrong with a pack; null for a whole one. Called on any thread.</summary>
public delegate string? PackCheck(string name, byte[] pack);

/// <summary>
/// A pack is whole if the game can read it: it is opened by the same reader, and read to its end. Any other question would let packs through that fail
/// later, in front of the player.
/// </summary>
public static class PackChecks
{
    /// <summary>For packs with levels or texts, found by the hash of their names.</summary>
    public static string? Package(byte[] pack)
    {
        using var package = new KPKPackageParser();
        return !package.Initialize(pack) ? "This is no package" : package.CanReadAll() ? null : "The package is damaged";
    }

    /// <summary>For packs with templates and pictures.</summary>
    public static string? Bundle(byte[] pack)
    {
        try
        {
            World.Current.Assets.Check(pack);
            return null;
        }
        catch (AssetException problem) { return problem.Message; }
    }
}
