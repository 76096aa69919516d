namespace KivoChess.Match;

/// <summary>The board aids, each with its own switch.</summary>
[Flags]
public enum HintVisualState : short
{
    None = 0,

    /// <summary>Circles on the squares to which the selected piece may go.</summary>
    PossibleMoves = 1,
    LastMove = 2,

    /// <summary>Pieces that the selected one can take now.</summary>
    CurrentAttacks = 4,

    /// <summary>Squares from which it could take something with its next move.</summary>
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
