namespace KivoChess.Board;

/// <summary>The state of the player's input, which decides what a tap on the board does.</summary>
public enum GameInputState
{
    None,

    /// <summary>No piece is selected. The next tap selects one.</summary>
    Idle,

    /// <summary>A piece is selected. The next tap chooses its destination.</summary>
    PieceSelection,

    /// <summary>The player's move is animated or waits for confirmation.</summary>
    PieceMovement,

    /// <summary>An input lock blocks all taps.</summary>
    Blocked = 150,
}

/// <summary>Read-only access to the state of the player's input.</summary>
public interface IGameInputState
{
    GameInputState State { get; }
    event Action<GameInputState>? GameInputStateChanged;
}
