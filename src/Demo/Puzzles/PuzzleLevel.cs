namespace KivoChess.Demo;

/// <summary>Number of a puzzle in the list, starting at 1.</summary>
public readonly record struct PuzzleLevel(int Number)
{
    /// <summary>Returns the name of the puzzle's file.</summary>
    public override string ToString() => $"Level{Number}";
}
