using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>One round of a match, with everything that is saved, shown or counted.</summary>
/// <param name="cachedTime">Seconds that were played before the round was resumed.</param>
/// <param name="startFromFen">
/// Whether the round starts with the position of <see cref="ChessGame"/> and not with the standard one.
/// </param>
public sealed class KivoChessGame(int cachedTime, KivoChessMatch match, bool startFromFen)
{
    private readonly int _cachedTime = cachedTime;

    /// <summary>Raised after a move was added to <see cref="Moves"/>.</summary>
    public event Action? MovesCountChanged;

    /// <summary>The position and the computer opponent.</summary>
    public required ChessGame ChessGame { get; set; }

    /// <summary>
    /// Starting position in FEN, the usual text format for chess positions. Null for the standard position.
    /// </summary>
    public string? StartingFEN { get; set; }
    public bool StartFromFen => startFromFen;

    /// <summary>Screen from which the round was started, for analytics.</summary>
    public string? StartPlacement { get; set; }
    public bool IsTutorial { get; set; }

    /// <summary>Number of the level or challenge, or -1 if the round belongs to neither.</summary>
    public int Level { get; set; } = ChessConstants.NoLevel;

    /// <summary>Version of the configuration for analytics: "default", a number, or "empty".</summary>
    public string Balance { get; set; } = ChessConstants.EmptyBalance;

    /// <summary>Always -1. Exists only because saved games have this field.</summary>
    public int ManualIndex { get; set; } = -1;

    /// <summary>The moves in the format in which they are saved.</summary>
    public List<SerializedMove> Moves { get; set; } = [];

    public int UndoCount { get; set; }

    /// <summary>
    /// Total playing time. The setter takes the seconds of the current session, and adds those of earlier sessions.
    /// </summary>
    public int TimeInSeconds
    {
        get;
        set => field = value + _cachedTime;
    } = cachedTime;

    public List<(ChessPieceType Type, ChessColor Color)> CapturedPieces { get; } = [];

    /// <summary>
    /// Value of the pieces that the player has captured. Changes only in <see cref="UpdateMaterial"/>.
    /// </summary>
    public int Material { get; private set; }

    public DifficultyType DifficultyType => match.DifficultyType;
    public SaveSlot SaveSlot => match.SaveSlot;

    // The player is always White and moves first.
    public int PlayerMovesCount => (Moves.Count + 1) / 2;
    public int PairedMovesCount => Moves.Count / 2;
    public int PairedMovesCountAnalytics => PairedMovesCount + 1;

    public void AddSerializedMove(SerializedMove move)
    {
        Moves.Add(move);
        MovesCountChanged?.Invoke();
    }

    public void UpdateMaterial() =>
        Material = CapturedPieces
            .Where(piece => piece.Color == ChessColor.Black)
            .Sum(piece => ChessConstants.MaterialPrice[piece.Type]);
}
