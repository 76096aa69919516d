namespace KivoChess.Match;

/// <summary>What the board can tell about a square while a piece is selected.</summary>
public enum HintType
{
    None,

    /// <summary>Free, but attacked, and the piece could take nothing from there.</summary>
    EnemyCapture,
    SafeNowAndNextMove,

    /// <summary>An undefended piece that can be taken; also the pawn taken en passant.</summary>
    PlayerCaptureNow,
    SelectedSquare,

    /// <summary>A piece that could be taken with the next move, but not now.</summary>
    PlayerCaptureNextMove,
    PlayerMoveToCaptureNextMove,
    EnPassant,
    PlayerMoveToCaptureNextMoveUnderThreat,
    EnPassantUnderThreat,
    CastlingQueen,
    CastlingKing,

    /// <summary>A piece that attacks one of the destinations, and none of the player's pieces now.</summary>
    EnemyCaptureNextMoveWithPiece,

    /// <summary>A defended piece that can be taken.</summary>
    PlayerCaptureNowUnderThreat,

    /// <summary>A piece that attacks the selected one.</summary>
    CurrentThreatening,
}
