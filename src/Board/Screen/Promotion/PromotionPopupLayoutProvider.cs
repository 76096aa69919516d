using System.Numerics;
using KivoChess.Core;

namespace KivoChess.Board;

/// <param name="Spacing">Distance between the title and the pieces.</param>
/// <param name="PiecePosY">Height of a piece above the lower edge of its cell.</param>
public readonly record struct PromotionPopupLayoutConfig(
    float Spacing,
    float CellSize,
    Vector2 PieceSize,
    float PiecePosY
);

/// <summary>Computes the sizes in the promotion popup, which is smaller on narrow phones.</summary>
public static class PromotionPopupLayoutProvider
{
    private const float MinScreenWidth = 320;
    private static readonly PromotionPopupLayoutConfig _defaultLayoutConfig = new(38, 72, new(62, 82), 16);
    private static readonly PromotionPopupLayoutConfig _seLayoutConfig = new(34, 61.75f, new(53, 70.1f), 13.7f);

    /// <param name="referenceResolutionX">Width of the windows' canvas, in units.</param>
    public static PromotionPopupLayoutConfig LayoutConfig(float referenceResolutionX)
    {
        var part = Math.Clamp(
            (referenceResolutionX - MinScreenWidth) / (ScreenUtils.PhoneReferenceResolution.X - MinScreenWidth),
            0,
            1
        );
        var (small, full) = (_seLayoutConfig, _defaultLayoutConfig);
        return new(
            float.Lerp(small.Spacing, full.Spacing, part),
            float.Lerp(small.CellSize, full.CellSize, part),
            Vector2.Lerp(small.PieceSize, full.PieceSize, part),
            float.Lerp(small.PiecePosY, full.PiecePosY, part)
        );
    }
}
