/*
 * Builds one pool for each kind of mark from authored templates, and hides the hint pools
 * together. Callers take marks from the pools, which reuse hidden copies. Init has to run before
 * any pool is used, because the pool properties are null until then.
 */
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>The symbols, arrows and warnings that the board aids show, with a pool for each kind.</summary>
public sealed class HintMarks : Component
{
    [Authored]
    private Asset<Sprite> _circle;

    [Authored]
    private Asset<Sprite> _captureTarget;

    [Authored]
    private Asset<Sprite> _castling;

    [Authored]
    private Asset<Sprite> _enemyCapture;

    [Authored]
    private Asset<Sprite> _nextMoveTarget;

    [Authored]
    private Asset<HintNextMoveDirection> _direction;

    [Authored]
    private Asset<HintEnemyPiece> _enemyPiece;

    /// <summary>
    /// Template for two pools, the defended-piece bubbles and the warnings, which can therefore be
    /// cleared separately.
    /// </summary>
    [Authored]
    private Asset<HintBubbleWarning> _bubble;

    /// <summary>Parent of everything that is drawn on the tiles, below the pieces.</summary>
    [Authored]
    private Node _ground = null!;

    public MarkPool<Sprite> Circles { get; private set; } = null!;
    public MarkPool<Sprite> CaptureTargets { get; private set; } = null!;
    public MarkPool<Sprite> Castlings { get; private set; } = null!;
    public MarkPool<Sprite> EnemyCaptures { get; private set; } = null!;
    public MarkPool<Sprite> NextMoveTargets { get; private set; } = null!;
    public MarkPool<HintEnemyPiece> EnemyPieces { get; private set; } = null!;
    public MarkPool<HintNextMoveDirection> Directions { get; private set; } = null!;
    public MarkPool<HintBubbleWarning> DefendedPieceBubbles { get; private set; } = null!;

    /// <summary>Warnings about current threats. <see cref="ClearHints"/> does not hide them.</summary>
    public MarkPool<HintBubbleWarning> Warnings { get; private set; } = null!;

    /// <inheritdoc cref="Warnings"/>
    public MarkPool<HintNextMoveDirection> WarningDirections { get; private set; } = null!;

    public void Init()
    {
        // The numbers are starting sizes and not limits: a pool of 27 makes a 28th copy when Next
        // is called with 27 already shown. Creating copies here avoids making them during play.
        Circles = new(_circle.Value, Node, 27);
        // The only pool under the ground node, so that these marks lie below the pieces.
        CaptureTargets = new(_captureTarget.Value, _ground, 8);
        Castlings = new(_castling.Value, Node, 2);
        EnemyCaptures = new(_enemyCapture.Value, Node, 27);
        NextMoveTargets = new(_nextMoveTarget.Value, Node, 10);
        EnemyPieces = new(_enemyPiece.Value, Node, 16);
        Directions = new(_direction.Value, Node, 8);
        DefendedPieceBubbles = new(_bubble.Value, Node, 4);
        Warnings = new(_bubble.Value, Node, 8);
        WarningDirections = new(_direction.Value, Node, 8);
    }

    /// <summary>Hides everything except the warnings.</summary>
    public void ClearHints()
    {
        // Clearing deactivates the copies and keeps them for the next call of Next. A new pool of
        // hints has to be added to this list, or its marks would stay on the board.
        Circles.Clear();
        CaptureTargets.Clear();
        Castlings.Clear();
        EnemyCaptures.Clear();
        NextMoveTargets.Clear();
        EnemyPieces.Clear();
        Directions.Clear();
        DefendedPieceBubbles.Clear();
    }
}
