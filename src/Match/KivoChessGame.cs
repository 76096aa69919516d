using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>One round of a match: the game on the board, and what is saved, shown and counted of it.</summary>
/// <param name="cachedTime">Seconds played before the round was resumed.</param>
/// <param name="startFromFen">The round begins with the position of <see cref="ChessGame"/>, not with the standard one.</param>
public sealed class KivoChessGame(int cachedTime, KivoChessMatch match, bool startFromFen)
{
    private readonly int _cachedTime = cachedTime;

    /// <summary>A move was added to <see cref="Moves"/>.</summary>
    public event Action? MovesCountChanged;

    /// <summary>The position, with the computer opponent.</summary>
    public required ChessGame ChessGame { get; set; }

    /// <summary>Null for the standard position.</summary>
    public string? StartingFEN { get; set; }
    public bool StartFromFen => startFromFen;

    /// <summary>The screen from which the round was started, for statistics.</summary>
    public string? StartPlacement { get; set; }
    public bool IsTutorial { get; set; }

    /// <summary>-1 outside levels and challenges.</summary>
    public int Level { get; set; } = ChessConstants.NoLevel;

    /// <summary>What configured the round: "default", a version number, or "empty".</summary>
    public string Balance { get; set; } = ChessConstants.EmptyBalance;

    /// <summary>-1 in every game.</summary>
    public int ManualIndex { get; set; } = -1;

    /// <summary>The moves as they are saved.</summary>
    public List<SerializedMove> Moves { get; set; } = [];

    /// <summary>Undoes used in this round.</summary>
    public int UndoCount { get; set; }

    /// <summary>Set to the seconds of this sitting; reads with those of earlier ones.</summary>
    public int TimeInSeconds { get; set => field = value + _cachedTime; } = cachedTime;

    public List<(ChessPieceType Type, ChessColor Color)> CapturedPieces { get; } = [];

    /// <summary>The worth of what the player has taken, as of the last <see cref="UpdateMaterial"/>.</summary>
    public int Material { get; private set; }

    public DifficultyType DifficultyType => match.DifficultyType;
    public LevelSlot Slot => match.Slot;

    // The player has White and moves first.
    public int PlayerMovesCount => (Moves.Count + 1) / 2;
    public int PairedMovesCount => Moves.Count / 2;
    public int PairedMovesCountAnalytics => PairedMovesCount + 1;

    public void AddSerializedMove(SerializedMove move)
    {
        Moves.Add(move);
        MovesCountChanged?.Invoke();
    }

    public void UpdateMaterial() =>
        Material = CapturedPieces.Where(piece => piece.Color == ChessColor.Black).Sum(piece => ChessConstants.MaterialPrice[piece.Type]);
}
