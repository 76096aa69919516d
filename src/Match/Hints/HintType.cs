namespace KivoChess.Match;

/// <summary>Hint for one square while a piece is selected.</summary>
public enum HintType
{
    None,

    /// <summary>
    /// An empty square on which the selected piece would be attacked, and from which it could not capture anything.
    /// </summary>
    EnemyCapture,
    SafeNowAndNextMove,

    /// <summary>An undefended piece that can be captured, also en passant.</summary>
    PlayerCaptureNow,
    SelectedSquare,

    /// <summary>A piece that the selected piece cannot capture now, but after one more move.</summary>
    PlayerCaptureNextMove,
    PlayerMoveToCaptureNextMove,
    EnPassant,
    PlayerMoveToCaptureNextMoveUnderThreat,
    EnPassantUnderThreat,
    CastlingQueen,
    CastlingKing,

    /// <summary>
    /// An opponent's piece that attacks one of the possible destinations, and does not attack any of the player's
    /// pieces now.
    /// </summary>
    EnemyCaptureNextMoveWithPiece,

    /// <summary>A defended piece that can be captured.</summary>
    PlayerCaptureNowUnderThreat,

    /// <summary>A piece that attacks the selected piece.</summary>
    CurrentThreatening,
}
