namespace KivoChess.PackBuilder;

/// <summary>Something in the assets is not as it should be.</summary>
public sealed class BuildMistake(string file, string problem, int line = 0)
    : Exception($"{file}{(line > 0 ? $"({line})" : "")}: error PACK1: {problem.ReplaceLineEndings(" ")}");
