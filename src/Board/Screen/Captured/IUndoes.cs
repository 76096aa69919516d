namespace KivoChess.Board;

/// <summary>How often the player may still take back a turn.</summary>
public interface IUndoes
{
    int UndoCount { get; }
    event Action<int>? UndoesCountChanged;

    /// <summary>One was used in the present round.</summary>
    void UseUndo();

    /// <summary>None is left, and the player wants some. They cost a video.</summary>
    void GetMoreUndoes();
}
