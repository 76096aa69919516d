namespace KivoChess.Engine;

/// <summary>Something under assets/ or in a bundle cannot be used. The message says where and why, for whoever wrote it.</summary>
public sealed class AssetException : Exception
{
    public AssetException(string problem) : base(problem) { }
    public AssetException(string problem, Exception cause) : base(problem, cause) { }
    internal AssetException(string file, int line, string problem) : base($"{file}({line}): {problem}") { }
}
