/*
 * Turns a list of hints into tile colours and marks on the board. VisualizeSquares first clears
 * the earlier drawing, then collects the captures, colours their tiles, and finally draws one
 * symbol per hint through Draw. Each hint type passes through the filter of the player's board
 * aids first, and the drawing methods check further aids for arrows and icons. Marks are taken
 * from the groups in HintMarks with Next and given back together by SetHintSquaresDefaultState.
 * The pieces must have their sorting orders before the drawing starts, because marks on pieces
 * copy them.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Draws the hints for a selected piece, except those that the player has switched off.</summary>
public sealed class HintSquaresVisualizer(
    IReadOnlyList<KivoChessTile> tiles,
    IReadOnlyDictionary<ChessSquare, KivoChessPiece> pieces,
    TilesColorChanger colors,
    BoardNotation notation,
    HintMarks marks,
    HintVisualDataProvider aids,
    ConfigsHolder configs
)
{
    /// <summary>
    /// Read again at each use, so a redraw after a change of theme takes the colours that are then
    /// in the config.
    /// </summary>
    private ColorsConfig Colors => configs.ColorsConfig;

    public void VisualizeSquares(IReadOnlyList<HintSquare> squares)
    {
        SetHintSquaresDefaultState();
        ChessBitBoard captures = default;
        ChessBitBoard nextCaptures = default;
        foreach (var entry in squares)
        {
            // A defended piece belongs to two aids. Its tile colour and target mark depend on
            // CurrentAttacksEnabled here, while its bubble depends on MovesUnderThreatEnabled in
            // Draw.
            var shown = aids.HintVisualState.Filter(entry.HintType);
            if (
                shown is HintType.PlayerCaptureNow or HintType.PlayerCaptureNowUnderThreat
                && aids.CurrentAttacksEnabled
            )
                captures |= ChessBitBoard.Of(entry.ChessSquare);
            else if (shown == HintType.PlayerCaptureNextMove)
                nextCaptures |= ChessBitBoard.Of(entry.ChessSquare);
        }
        // Colours the tiles before the piece icons are drawn, because the icons use the colour of their tile.
        colors.ShowCaptures(captures, nextCaptures);
        foreach (var square in captures)
            DrawCaptureTarget(square, Colors.HintTargetCaptureColor);
        // A square in both sets is drawn only as a capture that is possible now.
        foreach (var square in nextCaptures & ~captures)
            DrawCaptureTarget(square, Colors.HintTargetCaptureNextMoveColor);
        foreach (var entry in squares)
            Draw(entry, aids.HintVisualState.Filter(entry.HintType));
    }

    public void SetHintSquaresDefaultState()
    {
        colors.ShowCaptures(default, default);
        marks.ClearHints();
        // Brings back the labels that Draw and DrawCastling hid under their symbols.
        notation.ShowAll();
    }

    private void DrawCaptureTarget(ChessSquare square, Color color)
    {
        var ground = MarkPlace.On(square) with { Order = BoardSortingOrders.LiftedTile };
        ground.Put(marks.CaptureTargets.Next(), HintConstants.CaptureTargetScale, color);
    }

    private void Draw(in HintSquare entry, HintType shown)
    {
        var place = MarkPlace.On(entry.ChessSquare);
        // Types without a case draw nothing here. PlayerCaptureNow and PlayerCaptureNextMove
        // already have their target marks from VisualizeSquares.
        switch (shown)
        {
            case HintType.SafeNowAndNextMove:
                place.Put(marks.Circles.Next(), HintConstants.SafeMoveCircleScale, Colors.HintCircleSafeColor);
                break;
            case HintType.EnemyCapture:
                DrawThreat(entry, place, HintConstants.EnemyCapture);
                break;
            case HintType.PlayerMoveToCaptureNextMove or HintType.EnPassant:
                DrawNextCaptures(entry, place, HintConstants.NextMoveTarget);
                break;
            case HintType.PlayerMoveToCaptureNextMoveUnderThreat or HintType.EnPassantUnderThreat:
                // Two symbols share this tile, moved by the same offset in opposite directions:
                // next captures to the lower right, the threat to the upper left. They would cover
                // the notation, so it is hidden.
                DrawNextCaptures(entry, place + HintConstants.MarkPairOffset, HintConstants.MarkPairNextMoveTarget);
                DrawThreat(entry, place + -HintConstants.MarkPairOffset, HintConstants.MarkPairEnemyCapture);
                notation.HideAtTile(entry.ChessSquare);
                break;
            case HintType.CastlingQueen:
                // The icons stand as the pieces do after castling: on the queen's side the king on
                // c1 is left of the rook on d1, on the king's side the rook on f1 is left of the
                // king on g1.
                DrawCastling(entry.ChessSquare, ChessPieceType.King, ChessPieceType.Rook);
                break;
            case HintType.CastlingKing:
                DrawCastling(entry.ChessSquare, ChessPieceType.Rook, ChessPieceType.King);
                break;
            case HintType.EnemyCaptureNextMoveWithPiece or HintType.CurrentThreatening:
                DrawAttacker(entry.ChessSquare, isPresent: shown == HintType.CurrentThreatening);
                break;
            case HintType.PlayerCaptureNowUnderThreat when aids.MovesUnderThreatEnabled:
                DrawDefendedPiece(entry);
                break;
        }
    }

    /// <summary>
    /// Marks a destination on which the moved piece could be captured, with arrows from the attackers.
    /// </summary>
    private void DrawThreat(in HintSquare entry, MarkPlace place, in MarkStyle style)
    {
        var color = Colors.HintThreateningCaptureColor;
        place.Put(marks.EnemyCaptures.Next(), style.Scale, color);
        if (!aids.ThreatDirectionsEnabled)
            return;
        // The angle is taken between the squares, not from the shifted symbol, so an arrow has the
        // same direction in a pair as in a single symbol.
        foreach (var attacker in entry.Attackers)
            marks
                .Directions.Next()
                .Show(place, MarkPlace.Angle(entry.ChessSquare, attacker), style, isThreat: true, color);
    }

    /// <summary>
    /// Marks a destination from which the piece could capture with its next move. Shows icons of the most valuable
    /// targets, and arrows towards all targets.
    /// </summary>
    private void DrawNextCaptures(in HintSquare entry, MarkPlace place, in MarkStyle style)
    {
        var color = Colors.HintTargetCaptureNextMoveColor;
        place.Put(marks.NextMoveTargets.Next(), style.Scale, color);
        // Icons and arrows belong to separate aids, so the symbol can appear with either, both or
        // neither.
        if (aids.MovesWithAttackCapabilityEnabled)
            DrawPieceIcons(entry, place, style);
        if (!aids.AttackCapabilityDirectionsEnabled)
            return;
        foreach (var target in entry.CaptureNextMoveTargets)
            marks
                .Directions.Next()
                .Show(place, MarkPlace.Angle(entry.ChessSquare, target.Square), style, isThreat: false, color);
    }

    private void DrawPieceIcons(in HintSquare entry, MarkPlace place, in MarkStyle style)
    {
        var tile = tiles[(int)entry.ChessSquare].Color;
        // At least one target is needed, as kinds[0] would throw on an empty array.
        // HintSquaresProvider gives the types drawn here only to entries with targets. With three
        // or more, the two highest piece types remain, and arrows still show the others.
        var kinds = entry
            .CaptureNextMoveTargets.Select(target => target.Piece!.Value.Type)
            .OrderDescending()
            .Take(HintConstants.MaxIcons)
            .ToArray();
        if (kinds is [var first, var second])
        {
            // Scale and distance shrink together on a tablet. For two pawns in a single symbol,
            // the icons stand at +0.0168 and -0.0172 on a phone, and at +0.01512 and -0.01548 on a
            // tablet, where their scale falls from 0.39 to 0.351.
            var part = ScreenUtils.IsTablet ? HintConstants.IconPairScale : 1;
            var (scale, spread) = (style.IconScale * part, style.IconSpread * part);
            // The right icon has the higher level and a background in the tile's colour, which
            // separates it from the left icon where they overlap. The left one needs no
            // background.
            DrawPieceIcon(
                second,
                AlignedToBaseline(second, place.MovedRight(RightIconOffset(second) * spread), scale),
                scale,
                tile,
                tile,
                level: 3
            );
            DrawPieceIcon(
                first,
                AlignedToBaseline(first, place.MovedRight(-LeftIconOffset(first, second) * spread), scale),
                scale,
                tile,
                Color.Clear,
                level: 1
            );
        }
        else
            DrawPieceIcon(kinds[0], place, style.IconScale, tile, Color.Clear, level: 1);
    }

    /// <summary>
    /// The tile's colour only selects a matching icon colour. The background is a separate
    /// argument, because some icons must not cover what lies behind them.
    /// </summary>
    private void DrawPieceIcon(
        ChessPieceType type,
        MarkPlace place,
        float scale,
        Color tile,
        Color background,
        int level
    ) =>
        marks
            .EnemyPieces.Next()
            .Show(type, place, scale, background, Colors.GetHintPlayerNextMoveAttackPieceColor(tile), level);

    private void DrawCastling(ChessSquare square, ChessPieceType left, ChessPieceType right)
    {
        var (place, tile) = (MarkPlace.On(square), tiles[(int)square].Color);
        const float scale = HintConstants.CastlingPieceScale;
        // Both icons have the same distance from the middle, unlike the pairs in DrawPieceIcons,
        // whose offsets depend on the piece types.
        DrawPieceIcon(
            left,
            AlignedToBaseline(left, place.MovedRight(-HintConstants.CastlingPiecePosXOffset), scale),
            scale,
            tile,
            tile,
            level: 0
        );
        DrawPieceIcon(
            right,
            AlignedToBaseline(right, place.MovedRight(HintConstants.CastlingPiecePosXOffset), scale),
            scale,
            tile,
            tile,
            level: 0
        );
        // Drawn above both icons, which have level 0.
        place.Put(marks.Castlings.Next(), 1, Colors.GetHintPlayerNextMoveAttackPieceColor(tile), level: 2);
        notation.HideAtTile(square);
    }

    /// <summary>
    /// Marks an opponent's piece that attacks the selected piece now, or that could capture it after a move of the
    /// selected piece.
    /// </summary>
    private void DrawAttacker(ChessSquare square, bool isPresent)
    {
        // The single value fills both X and Y, which moves the mark to the upper right.
        var place = PlaceOfPiece(square) + new Vector2(HintConstants.CornerMarkOffset);
        var color = isPresent ? Colors.HintCurrentThreateningCaptureColor : Colors.HintThreateningCaptureColor;
        // The levels build the mark from the bottom up: a ring of scale 0.26 in the tile's colour,
        // for a present attacker a smaller one of 0.22, then the symbol. With equal levels, the
        // larger ring could cover the smaller one.
        place.Put(marks.Circles.Next(), HintConstants.CornerMarkRingScale, tiles[(int)square].Color, level: 1);
        if (isPresent)
            place.Put(
                marks.Circles.Next(),
                HintConstants.CornerMarkWhiteRingScale,
                Colors.HintTargetCaptureColor,
                level: 2
            );
        place.Put(marks.EnemyCaptures.Next(), HintConstants.CornerMarkScale, color, level: 3);
    }

    /// <summary>Marks a piece that can be captured but is defended, with arrows from its defenders.</summary>
    private void DrawDefendedPiece(in HintSquare entry)
    {
        var bubble = marks.DefendedPieceBubbles.Next();
        bubble.Show(PlaceOfPiece(entry.ChessSquare), Colors.HintBubbleEnemyCaptureColor);
        if (!aids.ThreatDirectionsEnabled)
            return;
        // The attackers of a capture square are the pieces that could take back there, so they are
        // the defenders.
        foreach (var attacker in entry.Attackers)
            bubble.Add(marks.Directions.Next(), MarkPlace.Angle(entry.ChessSquare, attacker));
    }

    /// <summary>
    /// Uses the sorting order that the piece has at this moment. If it changes later, the mark
    /// keeps the old order until the next drawing. A square without a piece gets the default order
    /// of MarkPlace.
    /// </summary>
    private MarkPlace PlaceOfPiece(ChessSquare square) =>
        pieces.TryGetValue(square, out var piece)
            ? MarkPlace.On(square) with
            {
                Order = piece.SortingOrder,
            }
            : MarkPlace.On(square);

    /// <summary>
    /// Moves a piece icon up or down, so that two icons stand on the same line. On phones the icons are too small for a
    /// visible difference.
    /// </summary>
    private static MarkPlace AlignedToBaseline(ChessPieceType type, MarkPlace place, float scale)
    {
        if (!ScreenUtils.IsTablet)
            return place;
        // The shift grows with the icon. For castling at scale 0.55, the king moves up by 0.00528
        // and the rook down by 0.00132.
        var rise = type switch
        {
            ChessPieceType.King => 0.0096f,
            ChessPieceType.Queen => 0,
            ChessPieceType.Rook => -0.0024f,
            ChessPieceType.Pawn => -0.0045f,
            _ => 0.0024f,
        };
        return place + new Vector2(0, rise * scale);
    }

    // These offsets centre two piece icons together.
    private static float RightIconOffset(ChessPieceType type) =>
        type switch
        {
            ChessPieceType.Pawn => 0.0168f,
            ChessPieceType.Queen => 0.0139f,
            _ => 0.01675f,
        };

    /// <summary>
    /// The distance depends on both pieces, and the order of the cases matters: a queen beside a
    /// queen has to match (Queen, _) before (_, Queen), and a king beside a queen needs its own
    /// case before that one. King and queen stand 0.0222 + 0.0139 = 0.0361 apart before the spread
    /// is applied.
    /// </summary>
    private static float LeftIconOffset(ChessPieceType type, ChessPieceType next) =>
        (type, next) switch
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
