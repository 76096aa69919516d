namespace KivoChess.Demo;

/// <summary>A puzzle's place in the list, from 1 up.</summary>
public readonly record struct PuzzleLevel(int Number)
{
    /// <summary>Also the name of its file.</summary>
    public override string ToString() => $"Level{Number}";
}
