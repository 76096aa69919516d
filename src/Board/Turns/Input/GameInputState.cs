namespace KivoChess.Board;

/// <summary>What a tap on the board means at the moment.</summary>
public enum GameInputState
{
    None,

    /// <summary>The player picks a piece.</summary>
    Idle,

    /// <summary>A piece is selected: the next tap says where it goes.</summary>
    PieceSelection,

    /// <summary>The player's move is on its way, or waits to be confirmed.</summary>
    PieceMovement,

    /// <summary>An input lock keeps the board from hearing taps.</summary>
    Blocked = 150,
}

/// <summary>For those who only follow what the player does.</summary>
public interface IGameInputState
{
    GameInputState State { get; }
    event Action<GameInputState>? GameInputStateChanged;
}
