using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// Explains that a move is impossible because of the king, which is or would be in check. The board ignores touches
/// while the tooltip is visible.
/// </summary>
public sealed class CheckKingTooltip : GameScreenTooltip
{
    private static readonly Vector3 _riseDistance = new(0, BoardPlaces.TileSize / 4, 0);

    /// <summary>Distance from the middle of the king's tile to the arrow's tip, just above the king's cross.</summary>
    private const float TooltipDistanceAboveKing = 0.157f;

    /// <summary>The same distance on phones, where the king is smaller and needs more room.</summary>
    private const float TooltipDistanceAboveKingOnPhones = BoardPlaces.TileSize;

    [Authored]
    private Box _arrow = null!;

    private ChessSquare _square;
    private Vector3 _target;

    protected override Vector3 Target => _target;
    protected override float MaxWidth => ChessConstants.CheckTooltipBodyScaleX * Box.Size.X;
    private static BoardView Board => Service<BoardView>();

    /// <summary>
    /// Points at a king in check, or at a square to which a piece cannot move because this would expose the king.
    /// </summary>
    public void ShowAnimated(ChessSquare square, bool check)
    {
        Board.TakesTouches = false;
        var height =
            !check ? 0
            : ScreenUtils.IsTablet ? TooltipDistanceAboveKing
            : TooltipDistanceAboveKingOnPhones;
        _square = square;
        _target = BoardPlaces.Centre(square) + new Vector3(0, height, 0);
        Show(
            check ? KivoChessLocalKeys.GameScreenCheckTooltip : KivoChessLocalKeys.GameScreenCheckmateTooltip,
            Target - _riseDistance
        );
    }

    public override void HideAnimated() => Hide(Target - _riseDistance, () => Board.TakesTouches = true);

    /// <summary>Also moves the bubble inwards near the edges of the board.</summary>
    protected override void FitBody()
    {
        base.FitBody();
        var furthest = (TooltipBody.Size.X - _arrow.Size.X - TooltipBody.Get<Stack>()!.Padding.Left) / 2;
        TooltipBody.Offset = TooltipBody.Offset with
        {
            X = ((int)_square % 8) switch
            {
                <= 2 => furthest,
                >= 5 => -furthest,
                _ => 0,
            },
        };
    }
}
