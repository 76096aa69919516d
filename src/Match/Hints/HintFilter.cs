namespace KivoChess.Match;

/// <summary>Replaces or hides the hints of board aids that the player has switched off.</summary>
public static class HintFilter
{
    /// <summary>
    /// Returns the hint that is drawn in place of <paramref name="hint"/>, or <see cref="HintType.None"/> if nothing is
    /// drawn.
    /// </summary>
    public static HintType Filter(this HintVisualState aids, HintType hint)
    {
        bool On(HintVisualState any) => (aids & any) != 0;

        // A square whose own hint is switched off is still marked as a possible move.
        var plain = On(HintVisualState.PossibleMoves) ? HintType.SafeNowAndNextMove : HintType.None;
        var threats = On(HintVisualState.MovesUnderThreat);
        var nextCaptures = On(HintVisualState.MovesWithAttackCapability | HintVisualState.AttackCapabilityDirections);

        return hint switch
        {
            HintType.EnemyCapture => threats ? hint : plain,
            HintType.SafeNowAndNextMove or HintType.CastlingQueen or HintType.CastlingKing => If(
                HintVisualState.PossibleMoves
            ),
            HintType.PlayerCaptureNow => If(HintVisualState.CurrentAttacks),
            HintType.PlayerCaptureNextMove => If(HintVisualState.AttackCapabilityTargets),
            HintType.PlayerMoveToCaptureNextMove or HintType.EnPassant => nextCaptures ? hint : plain,
            HintType.PlayerMoveToCaptureNextMoveUnderThreat or HintType.EnPassantUnderThreat => (
                nextCaptures,
                threats
            ) switch
            {
                (true, true) => hint,
                (true, false) => HintType.PlayerMoveToCaptureNextMove,
                (false, true) => HintType.EnemyCapture,
                (false, false) => plain,
            },
            HintType.EnemyCaptureNextMoveWithPiece => If(HintVisualState.ThreateningPieces),
            HintType.PlayerCaptureNowUnderThreat => If(
                HintVisualState.CurrentAttacks | HintVisualState.MovesUnderThreat
            ),
            HintType.CurrentThreatening => If(HintVisualState.CurrentThreateningPieces),
            _ => hint,
        };

        HintType If(HintVisualState any) => On(any) ? hint : HintType.None;
    }
}
