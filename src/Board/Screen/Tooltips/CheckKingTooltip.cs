using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Says why a piece cannot help: the king is in check, or would be. The board takes no touches while it is there.</summary>
public sealed class CheckKingTooltip : GameScreenTooltip
{
    private static readonly Vector3 _rise = new(0, BoardPlaces.TileSize / 4, 0);

    [Authored] private Box _arrow = null!;

    private ChessSquare _square;
    private Vector3 _target;

    protected override Vector3 Target => _target;
    protected override float MostWidth => ChessConstants.CheckTooltipBodyScaleX * Box.Size.X;
    private static BoardView Board => Service<BoardView>();

    public void ShowAnimated(ChessSquare tile, Vector3 tooltipPosition, bool check)
    {
        Board.TakesTouches = false;
        (_square, _target) = (tile, tooltipPosition);
        Show(check ? KivoChessLocalKeys.GameScreenCheckTooltip : KivoChessLocalKeys.GameScreenCheckmateTooltip, Target - _rise);
    }

    public override void HideAnimated() => Hide(Target - _rise, () => Board.TakesTouches = true);

    /// <summary>Near the edges of the board the bubble moves inwards.</summary>
    protected override void FitBody()
    {
        base.FitBody();
        var furthest = (TooltipBody.Size.X - _arrow.Size.X - TooltipBody.Get<Stack>()!.Padding.Left) / 2;
        TooltipBody.Offset = TooltipBody.Offset with { X = ((int)_square % 8) switch { <= 2 => furthest, >= 5 => -furthest, _ => 0 } };
    }
}
