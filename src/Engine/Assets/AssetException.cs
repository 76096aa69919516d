namespace KivoChess.Engine;

/// <summary>
/// Thrown when a file in assets/ or in a bundle cannot be used. The message is for the file's author and says where the
/// fault is.
/// </summary>
public sealed class AssetException : Exception
{
    public AssetException(string problem)
        : base(problem) { }

    public AssetException(string problem, Exception cause)
        : base(problem, cause) { }

    internal AssetException(string file, int line, string problem)
        : base($"{file}({line}): {problem}") { }
}
