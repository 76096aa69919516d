using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Animates the move of a piece, and colours its old and new tile as the last move.</summary>
public sealed class PieceMoveAnimator : Component
{
    private const float MaxDistanceToPassedRow = BoardPlaces.TileSize;

    /// <summary>The growth of a piece in the middle of its move, relative to its size.</summary>
    private const float MidMoveGrowth = 0.04f;

    private TilesColorChanger _colors = null!;
    private SelectedTileShadowHandler _shadow = null!;
    private HintVisualDataProvider _aids = null!;

    public void Init(TilesColorChanger colors, SelectedTileShadowHandler shadow, HintVisualDataProvider aids)
    {
        _colors = colors;
        _shadow = shadow;
        _aids = aids;
    }

    /// <param name="highlightTiles">
    /// Whether to colour the two tiles. False for the rook in castling, because only the king's move is marked.
    /// </param>
    public void Animate(ChessMove move, KivoChessPiece piece, Vector3 end, bool highlightTiles, Action onComplete)
    {
        var showsMove = highlightTiles && _aids.LastMoveEnabled;
        if (piece.IsDragged)
        {
            AnimateDrop(move, piece, end, showsMove, onComplete);
            return;
        }
        var start = showsMove ? AnimationConstants.MoveStartFadeInDuration : 0;
        var slide = DurationOf(Vector3.Distance(piece.Node.WorldPosition, end));
        var sequence = new Sequence();
        if (showsMove)
            Highlight(move, sequence);
        else if (_colors.Selected == move.Start)
            HideSelection();

        sequence
            .At(
                start,
                piece
                    .Node.MoveToWorld(end, slide)
                    .Ease(AnimationConstants.DefaultCurve)
                    .OnUpdate(() => UpdateSortingOrder(piece, move))
            )
            .At(
                start,
                Tween
                    .Value(0, 1, slide, part => piece.SetScale(1 + MidMoveGrowth * 4 * part * (1 - part)))
                    .Ease(Eases.Linear)
            )
            .EndWith(this)
            .OnDone(onComplete);
    }

    /// <summary>
    /// Moves a dragged piece only to the middle of its new tile. Marks the move at once, because the player has made it
    /// by hand.
    /// </summary>
    private void AnimateDrop(ChessMove move, KivoChessPiece piece, Vector3 end, bool showsMove, Action onComplete)
    {
        HideSelection();
        if (showsMove)
            _colors.ShowLastMove(move);
        piece.Drop();
        UpdateSortingOrder(piece, move);
        piece
            .Node.MoveToWorld(end, AnimationConstants.DropDuration)
            .Ease(AnimationConstants.DefaultCurve)
            .EndWith(this)
            .OnDone(onComplete);
    }

    private void Highlight(ChessMove move, Sequence sequence)
    {
        const float fadeIn = AnimationConstants.MoveStartFadeInDuration;
        var lifted = _shadow.Square == move.Start;
        _colors.StartShowingLastMove(move);
        sequence
            .At(
                0,
                Tween
                    .Value(0, 1, fadeIn, part => _colors.BlendEndTile(move, part))
                    .Ease(AnimationConstants.DefaultCurve)
            )
            .At(
                fadeIn,
                Tween
                    .Value(0, 1, AnimationConstants.MoveLerpStartColorDuration, part =>
                    {
                        _colors.BlendStartTile(move, part);
                        if (lifted)
                            _shadow.Alpha = 1 - part;
                    })
                    .Ease(AnimationConstants.DefaultCurve)
                    .OnDone(() =>
                    {
                        if (lifted)
                            _shadow.HideShadow();
                    })
            );
    }

    private void HideSelection()
    {
        _shadow.HideShadow();
        _colors.Select(null);
    }

    public static float DurationOf(float distance) =>
        distance <= AnimationConstants.ReferenceMoveDistance
            ? AnimationConstants.ReferenceMoveDuration
            : AnimationConstants.ReferenceMoveDuration * MathF.Min(distance, AnimationConstants.ReferenceMaxDistance);

    /// <summary>
    /// Draws the piece over the pieces in all rows that it passes, but behind the pieces in front of its destination.
    /// </summary>
    private static void UpdateSortingOrder(KivoChessPiece piece, ChessMove move)
    {
        if (move.Start.Row == move.End.Row)
            return;
        var y = piece.Node.WorldPosition.Y;
        var endRow = (int)move.End / 8;
        for (var row = 0; row < 8; row++)
        {
            if (
                MathF.Abs(BoardPlaces.Centre((ChessSquare)(8 * row)).Y + BoardPlaces.TileSize / 2 - y)
                >= MaxDistanceToPassedRow
            )
                continue;
            piece.SetSortingOrder(BoardSortingOrders.OfPieceInRow(row) + (row == endRow - 1 ? -1 : 1));
            return;
        }
    }
}
