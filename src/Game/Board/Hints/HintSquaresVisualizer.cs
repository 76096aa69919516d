/*
 * Turns a list of hint squares into coloured tiles and marks on the board. VisualizeSquares clears
 * the earlier hints, passes the type of each entry through the player's hint settings, colours the
 * tiles of possible captures and then lets Draw choose the marks for each entry. Draw hands the
 * larger cases to helpers, which take marks from HintMarks with Next() and place them relative to
 * a MarkPlace. Arrows and piece icons depend on further settings, which the helpers check
 * themselves.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>Draws what a selected piece can do and what can be done to it, as far as the player wants to see it.</summary>
public sealed class HintSquaresVisualizer(
    IReadOnlyList<KivoChessTile> tiles, IReadOnlyDictionary<ChessSquare, KivoChessPiece> pieces,
    TilesColorChanger colors, BoardNotation notation, HintMarks marks, HintVisualDataProvider aids, ConfigsHolder configs)
{
    private ColorsConfig Colors => configs.ColorsConfig;

    public void VisualizeSquares(IReadOnlyList<HintSquare> squares)
    {
        SetHintSquaresDefaultState();
        // Sets of squares, so a square that is listed twice still gets one target.
        ChessBitBoard captures = default, nextCaptures = default;
        foreach (var entry in squares)
        {
            var shown = aids.HintVisualState.Filter(entry.HintType);
            // The setting applies to both types, because the whole "or" pattern is the left side
            // of the &&. If it is off, these squares get neither a colour nor a target.
            if (shown is HintType.PlayerCaptureNow or HintType.PlayerCaptureNowUnderThreat && aids.CurrentAttacksEnabled)
                captures |= ChessBitBoard.Of(entry.ChessSquare);
            else if (shown == HintType.PlayerCaptureNextMove) nextCaptures |= ChessBitBoard.Of(entry.ChessSquare);
        }
        colors.ShowCaptures(captures, nextCaptures);        // first, because marks take the colour of their tile
        foreach (var square in captures) Target(square, Colors.HintTargetCaptureColor);
        // A square that can be taken now and also after the next move gets only the target for
        // now.
        foreach (var square in nextCaptures & ~captures) Target(square, Colors.HintTargetCaptureNextMoveColor);
        foreach (var entry in squares) Draw(entry, aids.HintVisualState.Filter(entry.HintType));
    }

    /// <summary>
    /// Undoes all that VisualizeSquares changes: tile colours, marks and hidden notation. Call it
    /// alone to remove the hints.
    /// </summary>
    public void SetHintSquaresDefaultState()
    {
        colors.ShowCaptures(default, default);
        marks.ClearHints();
        notation.ShowAll();
    }

    private void Target(ChessSquare square, Color color) =>
        (MarkPlace.On(square) with { Order = BoardOrders.LiftedTile }).Put(marks.CaptureTargets.Next(), HintConstants.CaptureTargetScale, color);

    /// <summary>
    /// Types without a case draw nothing here. The targets for PlayerCaptureNow and
    /// PlayerCaptureNextMove, for example, were already placed by VisualizeSquares.
    /// </summary>
    private void Draw(in HintSquare entry, HintType shown)
    {
        var square = entry.ChessSquare;
        var place = MarkPlace.On(square);
        switch (shown)
        {
            case HintType.SafeNowAndNextMove:
                place.Put(marks.Circles.Next(), HintConstants.SafeMoveCircleScale, Colors.HintCircleSafeColor);
                break;
            case HintType.EnemyCapture:
                place.Put(marks.EnemyCaptures.Next(), HintConstants.EnemyCaptureScale, Colors.HintThreateningCaptureColor);
                Threats(entry, place, HintConstants.ArrowPositionYEnemyCaptureNew, HintConstants.ArrowScaleDefault);
                break;
            case HintType.PlayerMoveToCaptureNextMove or HintType.EnPassant:
                place.Put(marks.NextMoveTargets.Next(), HintConstants.NextMoveTargetScale, Colors.HintTargetCaptureNextMoveColor);
                NextCaptures(entry, place, HintConstants.EnemyPieceNextMoveScale, 1,
                    HintConstants.ArrowPositionYPlayerCaptureNextMove, HintConstants.ArrowScaleDefault);
                break;
            case HintType.PlayerMoveToCaptureNextMoveUnderThreat or HintType.EnPassantUnderThreat:
                DrawUnderThreat(entry, place);
                break;
            // The icons stand as the pieces do after castling, seen from White's side: king on c
            // and rook on d here, rook on f and king on g in the next case.
            case HintType.CastlingQueen: Castling(square, ChessPieceType.King, ChessPieceType.Rook); break;
            case HintType.CastlingKing: Castling(square, ChessPieceType.Rook, ChessPieceType.King); break;
            case HintType.EnemyCaptureNextMoveWithPiece: Danger(square, isPresent: false); break;
            case HintType.CurrentThreatening: Danger(square, isPresent: true); break;
            case HintType.PlayerCaptureNowUnderThreat when aids.MovesUnderThreatEnabled: Defended(entry); break;
        }
    }

    private void DrawUnderThreat(in HintSquare entry, MarkPlace place)
    {
        var offset = HintConstants.PlayerMoveToCaptureNextMoveUnderThreatTargetOffset;
        // One offset with both signs keeps the pair centred on the tile: the target moves by
        // (0.0542, -0.05414), the danger by (-0.0542, 0.05414).
        var (target, danger) = (place + offset, place + -offset);
        target.Put(marks.NextMoveTargets.Next(), HintConstants.PlayerMoveToCaptureNextMoveUnderThreatScale, Colors.HintTargetCaptureNextMoveColor);
        NextCaptures(entry, target, HintConstants.EnemyPieceNextMoveUnderThreatScale,
            HintConstants.EnemyPieceMoveToCaptureNextMoveUnderThreatOffsetMultiplier,
            HintConstants.ArrowPositionYPlayerCaptureNextMoveUnderThreat, HintConstants.ArrowScaleNextMoveUnderThreat);
        danger.Put(marks.EnemyCaptures.Next(), HintConstants.EnemyCaptureNextMoveToCaptureUnderThreatScale, Colors.HintThreateningCaptureColor);
        Threats(entry, danger, HintConstants.ArrowPositionYPlayerCaptureNextMoveUnderThreat, HintConstants.ArrowScaleNextMoveUnderThreat);
        // Stays hidden until SetHintSquaresDefaultState shows all notation again.
        notation.HideAtTile(entry.ChessSquare);
    }

    /// <summary>
    /// Draws one arrow for each attacker, turned from the square towards it. Without attackers it
    /// draws nothing.
    /// </summary>
    private void Threats(in HintSquare entry, MarkPlace place, float distance, float scale)
    {
        if (!aids.ThreatDirectionsEnabled) return;
        foreach (var attacker in entry.Attackers)
            marks.Directions.Next().Show(place, MarkPlace.Angle(entry.ChessSquare, attacker), distance, scale, isThreat: true, Colors.HintThreateningCaptureColor);
    }

    /// <summary>The most valuable pieces that could be taken from here, and where they stand.</summary>
    private void NextCaptures(in HintSquare entry, MarkPlace place, float iconScale, float spread, float distance, float arrowScale)
    {
        if (aids.MovesWithAttackCapabilityEnabled)
        {
            // The choice follows the numeric order of ChessPieceType, so reordering that enum
            // changes which icons appear. Each target must hold a piece. Equal types are kept, so
            // two rooks give two rook icons.
            var kinds = entry.CaptureNextMoveTargets.Select(target => target.Piece!.Value.Type).OrderDescending()
                .Take(HintConstants.EnemyPiecesMoveToCaptureNextMoveCount).ToArray();
            var tile = tiles[(int)entry.ChessSquare].Color;
            // Matches exactly two kinds, in step with EnemyPiecesMoveToCaptureNextMoveCount. With
            // a count of 3, three kinds would end in the else branch and show one icon. That
            // branch reads kinds[0], so there must be at least one target.
            if (kinds is [var first, var second])
            {
                // The lesser piece goes to the right, on the higher level and with the tile's
                // colour behind it. With queen and pawn and a spread of 0.596, the pawn moves
                // right by 0.0168 * 0.596, about 0.0100, and the queen left by 0.0114 * 0.596,
                // about 0.0068.
                Icon(second, place + new Vector2(RightOffset(second) * spread, 0), iconScale, tile, tile, level: 3);
                Icon(first, place - LeftOffset(first, second) * spread, iconScale, tile, Color.Clear, level: 1);
            }
            else Icon(kinds[0], place, iconScale, tile, Color.Clear, level: 1);
        }
        // Independent of the icons: arrows point to all targets, not just to the two whose icons
        // are shown.
        if (!aids.AttackCapabilityDirectionsEnabled) return;
        foreach (var target in entry.CaptureNextMoveTargets)
            marks.Directions.Next().Show(place, MarkPlace.Angle(entry.ChessSquare, target.Square), distance, arrowScale, isThreat: false, Colors.HintTargetCaptureNextMoveColor);
    }

    private void Castling(ChessSquare square, ChessPieceType left, ChessPieceType right)
    {
        // The icons take their colour from the tile, so they are looked up by the square's number
        // in the list of tiles.
        var (place, tile, offset) = (MarkPlace.On(square), tiles[(int)square].Color, HintConstants.CastlingPiecePosXOffset);
        place.Put(marks.Castlings.Next(), 1, Colors.GetHintPlayerNextMoveAttackPieceColor(tile));
        Icon(left, place - offset, HintConstants.CastlingPieceScale, tile, tile, level: 1);
        Icon(right, place + new Vector2(offset, 0), HintConstants.CastlingPieceScale, tile, tile, level: 1);
    }

    private void Icon(ChessPieceType type, MarkPlace place, float scale, Color tile, Color background, int level) =>
        marks.EnemyPieces.Next().Show(type, place, scale, background, Colors.GetHintPlayerNextMoveAttackPieceColor(tile), level);

    /// <summary>A piece that attacks the selected one, or would after one of its moves.</summary>
    private void Danger(ChessSquare square, bool isPresent)
    {
        const float offset = HintConstants.EnemyCaptureNextMoveWithPieceCircleOffset;
        var place = PlaceOfPiece(square) + new Vector2(offset, offset);
        // The levels stack the parts: a circle in the tile's colour, then for a present threat a
        // smaller one (0.22 on 0.26, which leaves a rim), and the capture mark on top.
        place.Put(marks.Circles.Next(), HintConstants.EnemyCaptureNextMoveWithPieceCircleScale, tiles[(int)square].Color, level: 1);
        if (isPresent) place.Put(marks.Circles.Next(), HintConstants.CurrentThreateningWhiteCircleScale, Colors.HintTargetCaptureColor, level: 2);
        place.Put(marks.EnemyCaptures.Next(), HintConstants.EnemyCaptureNextMoveWithPieceCaptureScale,
            isPresent ? Colors.HintCurrentThreateningCaptureColor : Colors.HintThreateningCaptureColor, level: 3);
    }

    private void Defended(in HintSquare entry)
    {
        // Without attackers there is no bubble, and the square keeps only what VisualizeSquares
        // has drawn.
        if (entry.Attackers.Length == 0) return;
        var bubble = marks.Bubbles.Next();
        bubble.Show(PlaceOfPiece(entry.ChessSquare), Colors.HintBubbleEnemyCaptureColor);
        // The bubble itself appears even if arrows are turned off.
        if (!aids.ThreatDirectionsEnabled) return;
        foreach (var attacker in entry.Attackers) bubble.Add(marks.Directions.Next(), MarkPlace.Angle(entry.ChessSquare, attacker));
    }

    /// <summary>
    /// Takes over the sorting order of the piece on the square, so that marks are layered relative
    /// to that piece. An empty square keeps the default order.
    /// </summary>
    private MarkPlace PlaceOfPiece(ChessSquare square) =>
        pieces.TryGetValue(square, out var piece) ? MarkPlace.On(square) with { Order = piece.SortingOrder } : MarkPlace.On(square);

    // By these, two silhouettes side by side stand in the middle of their mark together.
    private static float RightOffset(ChessPieceType type) => type switch
    {
        ChessPieceType.Pawn => 0.0168f,
        ChessPieceType.Queen => 0.0139f,
        _ => 0.01675f,
    };

    /// <summary>
    /// The first matching row wins, so the order of the rows counts. Two queens get 0.0144 from the
    /// (Queen, _) row, and would get 0.0094 if the (_, Queen) row came before it.
    /// </summary>
    private static float LeftOffset(ChessPieceType type, ChessPieceType next) => (type, next) switch
    {
        (ChessPieceType.Pawn, _) => 0.0172f,
        (ChessPieceType.Queen, ChessPieceType.Pawn) => 0.0114f,
        (ChessPieceType.Queen, _) => 0.0144f,
        (_, ChessPieceType.Pawn) => 0.01915f,
        (ChessPieceType.King, ChessPieceType.Queen) => 0.0222f,
        (_, ChessPieceType.Queen) => 0.0094f,
        _ => 0.0172f,
    };
}
