using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <param name="Spacing">Between the title and the pieces.</param>
/// <param name="PiecePosY">How high a piece stands above the lower edge of its cell.</param>
public readonly record struct PromotionPopupLayoutConfig(float Spacing, float CellSize, Vector2 PieceSize, float PiecePosY);

/// <summary>Makes the promotion popup smaller on narrow phones.</summary>
public sealed class PromotionPopupLayoutProvider
{
    private const float NarrowestScreen = 320;
    private static readonly PromotionPopupLayoutConfig _defaultLayoutConfig = new(38, 72, new(62, 82), 16);
    private static readonly PromotionPopupLayoutConfig _seLayoutConfig = new(34, 61.75f, new(53, 70.1f), 13.7f);

    private float _referenceResolutionX = ScreenUtils.PhoneReferenceResolution.X;
    private bool _inited;

    /// <summary>Measures the windows' canvas, once.</summary>
    public void Initialize(Canvas windows)
    {
        if (_inited) return;
        (_inited, _referenceResolutionX) = (true, windows.Units.X);
    }

    public PromotionPopupLayoutConfig LayoutConfig
    {
        get
        {
            var part = Math.Clamp((_referenceResolutionX - NarrowestScreen) / (ScreenUtils.PhoneReferenceResolution.X - NarrowestScreen), 0, 1);
            var (small, full) = (_seLayoutConfig, _defaultLayoutConfig);
            return new(
                float.Lerp(small.Spacing, full.Spacing, part), float.Lerp(small.CellSize, full.CellSize, part),
                Vector2.Lerp(small.PieceSize, full.PieceSize, part), float.Lerp(small.PiecePosY, full.PiecePosY, part));
        }
    }
}
