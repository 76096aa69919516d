namespace KivoChess.Match;

/// <summary>The board aids that can be switched on and off.</summary>
[Flags]
public enum HintVisualState : short
{
    None = 0,

    /// <summary>Circles on the squares to which the selected piece can move.</summary>
    PossibleMoves = 1,
    LastMove = 2,

    /// <summary>Pieces that the selected piece can capture now.</summary>
    CurrentAttacks = 4,

    /// <summary>Squares from which the selected piece could capture with its next move.</summary>
    MovesWithAttackCapability = 8,
    AttackCapabilityDirections = 16,
    AttackCapabilityTargets = 32,

    /// <summary>The player's pieces that are attacked now.</summary>
    CurrentThreats = 64,
    CurrentThreatDirections = 128,
    CurrentThreateningPieces = 256,

    /// <summary>Squares on which the selected piece would be attacked.</summary>
    MovesUnderThreat = 512,
    ThreatDirections = 1024,
    ThreateningPieces = 2048,
}
