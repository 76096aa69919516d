using System.Numerics;

namespace KivoChess.Board;

/// <summary>How large a mark is, as a part of its picture's size, and where its arrows lie.</summary>
/// <param name="ArrowDistance">From the middle of the mark, in world units.</param>
/// <param name="IconScale">For marks with small pieces in them.</param>
/// <param name="IconSpread">How far two of them are apart, as a part of the usual way.</param>
public readonly record struct MarkStyle(float Scale, float ArrowDistance, float ArrowScale, float IconScale = 0, float IconSpread = 1);

/// <summary>Sizes and places of the marks; places are in world units.</summary>
public static class HintConstants
{
    public const float SafeMoveCircleScale = 0.149f;
    public const float CaptureTargetScale = 0.53932f;

    public static readonly MarkStyle EnemyCapture = new(0.57f, 0.072f, 0.55f);
    public static readonly MarkStyle NextMoveTarget = new(0.57f, 0.091f, 0.55f, IconScale: 0.39f);

    // Two marks share the tile: what could be taken from there lies to the lower right, the danger to the upper left.
    public static readonly MarkStyle SharedTileNextMoveTarget = new(0.35f, 0.055f, 0.35f, IconScale: 0.23244f, IconSpread: 0.596f);
    public static readonly MarkStyle SharedTileEnemyCapture = new(0.49f, 0.055f, 0.35f);
    public static readonly Vector2 SharedTileOffset = new(0.0542f, -0.05414f);

    /// <summary>The arrows stand on the rim of the bubble.</summary>
    public static readonly MarkStyle Bubble = new(1, 0.0455f + 0.0125f, 0.3f);

    // A small mark in the corner above a piece, parted from it by a ring in the tile's colour.
    public const float CornerMarkOffset = 0.085f;
    public const float CornerMarkScale = 0.42f;
    public const float CornerMarkRingScale = 0.26f;
    public const float CornerMarkWhiteRingScale = 0.22f;

    public const int MaxIcons = 2;

    public const float CastlingPieceScale = 0.55f;
    public const float CastlingPiecePosXOffset = 0.0695f;
}
