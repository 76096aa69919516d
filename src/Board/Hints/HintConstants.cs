using System.Numerics;

namespace KivoChess.Board;

/// <summary>
/// Size of a board aid's symbol on a tile, and of the arrows and piece icons that belong to it. Scales are relative to
/// the size of the picture.
/// </summary>
/// <param name="ArrowDistance">Distance of the arrows from the middle of the symbol, in world units.</param>
/// <param name="IconScale">Scale of the piece icons. 0 if the symbol has none.</param>
/// <param name="IconSpread">Factor for the usual distance between two piece icons.</param>
public readonly record struct MarkStyle(
    float Scale,
    float ArrowDistance,
    float ArrowScale,
    float IconScale = 0,
    float IconSpread = 1
);

/// <summary>
/// Sizes and positions of the symbols that the board aids draw on the board. Positions are in world units.
/// </summary>
public static class HintConstants
{
    public const float SafeMoveCircleScale = 0.149f;
    public const float CaptureTargetScale = 0.53932f;

    public static readonly MarkStyle EnemyCapture = new(0.57f, 0.072f, 0.55f);
    public static readonly MarkStyle NextMoveTarget = new(0.57f, 0.091f, 0.55f, IconScale: 0.39f);

    // For a tile with two symbols. The lower right symbol means that the selected piece could capture from this tile
    // next, the upper left symbol that the piece could be captured here.
    public static readonly MarkStyle MarkPairNextMoveTarget = new(
        0.35f,
        0.055f,
        0.35f,
        IconScale: 0.23244f,
        IconSpread: 0.596f
    );
    public static readonly MarkStyle MarkPairEnemyCapture = new(0.49f, 0.055f, 0.35f);
    public static readonly Vector2 MarkPairOffset = new(0.0542f, -0.05414f);

    /// <summary>Size of the warning bubble, and of the arrows on its rim.</summary>
    public static readonly MarkStyle Bubble = new(1, 0.0455f + 0.0125f, 0.3f);

    // A small symbol at the upper right of an attacking piece. A ring in the colour of the tile separates it from the
    // piece.
    public const float CornerMarkOffset = 0.085f;
    public const float CornerMarkScale = 0.42f;
    public const float CornerMarkRingScale = 0.26f;
    public const float CornerMarkWhiteRingScale = 0.22f;

    public const int MaxIcons = 2;

    /// <summary>
    /// Size of two piece icons in one symbol on a large board, relative to a single icon. Otherwise they would touch
    /// the symbol's ring.
    /// </summary>
    public const float IconPairScale = 0.9f;

    public const float CastlingPieceScale = 0.55f;
    public const float CastlingPiecePosXOffset = 0.0695f;
}
