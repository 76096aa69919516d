namespace KivoChess.Service;

/// <summary>
/// Addresses for downloads. There are always two for each file, so that clients can try the second if the first fails.
/// </summary>
internal static class Mirrors
{
    public static readonly string[] Paths = ["files/1", "files/2"];

    /// <summary>Returns the addresses of all mirrors, without a slash at the end.</summary>
    public static string[] GetAddresses(HttpContext context) =>
        [.. Paths.Select(path => context.GetServiceAddress() + path)];
}
