using KivoChess.Engine;
using KivoChess.Match;
using static KivoChess.Match.HintType;

namespace KivoChess.Board;

/// <summary>
/// How large a kind of mark is by the type of hint alone, for whoever doesn't draw them square by square. Types that are not listed scale it to
/// nothing: en passant has no target here, and a present threat no mark.
/// </summary>
public sealed class MarkPreset(params (HintType Type, float Scale)[] scales)
{
    public static readonly MarkPreset CaptureTarget = new(
        (PlayerCaptureNow, HintConstants.CaptureTargetScale),
        (PlayerCaptureNextMove, HintConstants.CaptureTargetScale));

    public static readonly MarkPreset Circle = new(
        (SafeNowAndNextMove, HintConstants.SafeMoveCircleScale),
        (EnemyCaptureNextMoveWithPiece, HintConstants.CornerMarkRingScale));

    public static readonly MarkPreset EnemyCapture = new(
        (HintType.EnemyCapture, HintConstants.EnemyCapture.Scale),
        (PlayerMoveToCaptureNextMoveUnderThreat, HintConstants.SharedTileEnemyCapture.Scale),
        (EnPassantUnderThreat, HintConstants.SharedTileEnemyCapture.Scale),
        (EnemyCaptureNextMoveWithPiece, HintConstants.CornerMarkScale));

    public static readonly MarkPreset NextMoveTarget = new(
        (PlayerMoveToCaptureNextMove, HintConstants.NextMoveTarget.Scale),
        (PlayerMoveToCaptureNextMoveUnderThreat, HintConstants.SharedTileNextMoveTarget.Scale));

    public void SetScaleByHintType(Sprite mark, HintType type) => mark.Node.Scale = new(Array.Find(scales, one => one.Type == type).Scale);

    /// <summary>An enemy's mark in a corner lies over the ring around it; elsewhere it lies below the other marks of its tile.</summary>
    public static void SetSortingOrderByHintType(Sprite mark, HintType type) =>
        mark.Node.Position = mark.Node.Position with { Z = default(MarkPlace).PositionAt(type == EnemyCaptureNextMoveWithPiece ? 2 : -1).Z };
}
