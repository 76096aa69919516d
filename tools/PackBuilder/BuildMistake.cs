namespace KivoChess.PackBuilder;

/// <summary>Thrown if the assets contain a mistake. The message has the format of a compiler error.</summary>
public sealed class BuildMistake(string file, string problem, int line = 0)
    : Exception($"{file}{(line > 0 ? $"({line})" : "")}: error PACK1: {problem.ReplaceLineEndings(" ")}");
