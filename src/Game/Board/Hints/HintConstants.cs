using System.Numerics;

namespace KivoChess.Game;

/// <summary>Sizes and places of the marks, in world units and as parts of the pictures' sizes.</summary>
public static class HintConstants
{
    public const float SafeMoveCircleScale = 0.149f;
    public const float CaptureTargetScale = 0.53932f;
    public const float EnemyCaptureScale = 0.57f;
    public const float NextMoveTargetScale = 0.57f;

    /// <summary>Two marks share the tile: what could be taken from there lies to the lower right, the danger to the upper left.</summary>
    public const float PlayerMoveToCaptureNextMoveUnderThreatScale = 0.35f;
    public const float EnemyCaptureNextMoveToCaptureUnderThreatScale = 0.49f;
    public static readonly Vector2 PlayerMoveToCaptureNextMoveUnderThreatTargetOffset = new(0.0542f, -0.05414f);

    // A small mark in the corner above a piece.
    public const float EnemyCaptureNextMoveWithPieceCircleOffset = 0.085f;
    public const float EnemyCaptureNextMoveWithPieceCircleScale = 0.26f;
    public const float EnemyCaptureNextMoveWithPieceCaptureScale = 0.42f;
    public const float CurrentThreateningWhiteCircleScale = 0.22f;

    public const int EnemyPiecesMoveToCaptureNextMoveCount = 2;
    public const float EnemyPieceNextMoveScale = 0.39f;
    public const float EnemyPieceNextMoveUnderThreatScale = 0.23244f;
    public const float EnemyPieceMoveToCaptureNextMoveUnderThreatOffsetMultiplier = 0.596f;

    public const float CastlingPieceScale = 0.55f;
    public const float CastlingPiecePosXOffset = 0.0695f;

    public const float ArrowPositionYEnemyCaptureNew = 0.072f;
    public const float ArrowPositionYPlayerCaptureNextMove = 0.091f;
    public const float ArrowPositionYPlayerCaptureNextMoveUnderThreat = 0.055f;
    public const float ArrowPositionYBubble = 0.0455f;
    public const float ArrowScaleDefault = 0.55f;
    public const float ArrowScaleNextMoveUnderThreat = 0.35f;
    public const float ArrowScaleBubble = 0.3f;
}
