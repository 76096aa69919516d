namespace KivoChess.Board;

/// <summary>The undoes that the player has left.</summary>
public interface IUndoCountProvider
{
    int UndoCount { get; }
    event Action<int>? UndoesCountChanged;

    /// <summary>Called when the player has undone a turn.</summary>
    void UseUndo();

    /// <summary>Offers more undoes for watching a video. Called when none are left.</summary>
    void GetMoreUndoes();
}
