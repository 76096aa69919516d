using KivoChess.Engine;
using KivoChess.Match;
using static KivoChess.Match.HintType;

namespace KivoChess.Board;

/// <summary>
/// Sets the size of the mark that shows a hint on a square, for callers that do not use `HintSquaresVisualizer`. Hints
/// that are not listed get the size 0, so that they are invisible.
/// </summary>
public sealed class MarkPreset(params (HintType Type, float Scale)[] scales)
{
    public static readonly MarkPreset CaptureTarget = new(
        (PlayerCaptureNow, HintConstants.CaptureTargetScale),
        (PlayerCaptureNextMove, HintConstants.CaptureTargetScale)
    );

    public static readonly MarkPreset Circle = new(
        (SafeNowAndNextMove, HintConstants.SafeMoveCircleScale),
        (EnemyCaptureNextMoveWithPiece, HintConstants.CornerMarkRingScale)
    );

    public static readonly MarkPreset EnemyCapture = new(
        (HintType.EnemyCapture, HintConstants.EnemyCapture.Scale),
        (PlayerMoveToCaptureNextMoveUnderThreat, HintConstants.MarkPairEnemyCapture.Scale),
        (EnPassantUnderThreat, HintConstants.MarkPairEnemyCapture.Scale),
        (EnemyCaptureNextMoveWithPiece, HintConstants.CornerMarkScale)
    );

    public static readonly MarkPreset NextMoveTarget = new(
        (PlayerMoveToCaptureNextMove, HintConstants.NextMoveTarget.Scale),
        (PlayerMoveToCaptureNextMoveUnderThreat, HintConstants.MarkPairNextMoveTarget.Scale)
    );

    public void SetScaleByHintType(Sprite mark, HintType type) =>
        mark.Node.Scale = new(Array.Find(scales, one => one.Type == type).Scale);

    /// <summary>
    /// Moves the mark of an attacking piece in front of the other marks on its tile, and any other mark behind them.
    /// </summary>
    public static void SetSortingOrderByHintType(Sprite mark, HintType type) =>
        mark.Node.Position = mark.Node.Position with
        {
            Z = default(MarkPlace).PositionAt(type == EnemyCaptureNextMoveWithPiece ? 2 : -1).Z,
        };
}
