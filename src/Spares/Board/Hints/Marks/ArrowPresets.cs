using System.Numerics;
using KivoChess.Engine;
using KivoChess.Match;

namespace KivoChess.Board;

/// <summary>
/// Sets the position, size and rotation of the arrow that belongs to a hint on a square. Its size is 0 for hints
/// without an arrow.
/// </summary>
public static class ArrowPresets
{
    extension(HintNextMoveDirection direction)
    {
        private Node Arrow => direction.Node.GetBelow<Sprite>()!.Node;

        public void SetArrowPositionByHintType(HintType type) =>
            direction.Arrow.Position = new Vector3(0, GetStyle(type).ArrowDistance, 0);

        public void SetArrowScaleByHintType(HintType type) => direction.Arrow.Scale = new(GetStyle(type).ArrowScale);

        /// <summary>
        /// Turns the arrow round for attacks and captures, because it points towards the square then.
        /// </summary>
        public void SetArrowRotationByHintType(HintType type) =>
            direction.Arrow.Turn = type
                is HintType.EnemyCapture
                    or HintType.PlayerCaptureNow
                    or HintType.PlayerCaptureNowUnderThreat
                ? 180
                : 0;
    }

    private static MarkStyle GetStyle(HintType type) =>
        type switch
        {
            HintType.EnemyCapture => HintConstants.EnemyCapture,
            HintType.PlayerCaptureNow or HintType.PlayerCaptureNowUnderThreat => HintConstants.Bubble,
            HintType.PlayerMoveToCaptureNextMove or HintType.EnPassant => HintConstants.NextMoveTarget,
            HintType.PlayerMoveToCaptureNextMoveUnderThreat => HintConstants.MarkPairNextMoveTarget,
            _ => default,
        };
}
