namespace KivoChess.Service;

/// <summary>Where clients fetch files. There are always two roads to each, so that whoever fails on one has another to try.</summary>
internal static class Mirrors
{
    public static readonly string[] Paths = ["files/1", "files/2"];

    /// <summary>Without a slash at the end.</summary>
    public static string[] GetAddresses(HttpContext context) => [.. Paths.Select(path => context.GetServiceAddress() + path)];
}
