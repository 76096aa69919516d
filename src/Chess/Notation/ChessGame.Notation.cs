using System.Text;

namespace KivoChess.Chess;

public partial class ChessGame
{
    private const string PieceLetters = "PNBRQK";

    /// <summary>
    /// Returns a move in standard algebraic notation. A double check is written as "++". Castling has no sign for
    /// check.
    /// </summary>
    public static string GetAlgebraicNotation(ChessMoveHistory record, ChessBitBoard attackersToKing, bool isCheckmate)
    {
        var (piece, move) = (record.Piece, record.Move);
        if (record.Type == ChessMoveType.Castle)
            return move.CastleSide == CastlingSide.KingSide ? "O-O" : "O-O-O";

        var text = new StringBuilder(piece.AlgebraicNotationChar);
        if (piece.IsPawn)
            text.Append(record.Capture is null ? "" : move.Start.Name[..1]);
        else
        {
            text.Append(
                record.Disambiguation switch
                {
                    DisambiguatingMove.Column => move.Start.Name[1..],
                    DisambiguatingMove.Row => move.Start.Name[..1],
                    DisambiguatingMove.Both => move.Start.Name,
                    _ => "",
                }
            );
        }
        if (record.Capture is not null)
            text.Append('x');
        text.Append(move.End.Name);
        if (record.Type == ChessMoveType.Promotion)
            text.Append('=').Append(new ChessPiece(record.PromotionType, piece.Color).AlgebraicNotationChar);
        return text.Append(isCheckmate ? "#" : new string('+', attackersToKing.Count)).ToString();
    }

    /// <summary>
    /// Returns the whole game in one line, such as "1.e4 e5 2.Nf3 ". After a finished game, another blank and the
    /// result follow.
    /// </summary>
    public string GetFullGameAlgebraicNotation()
    {
        var text = new StringBuilder();
        for (var i = 0; i < MoveCount; i++)
        {
            if (i % 2 == 0)
                text.Append(i / 2 + 1).Append('.');
            var isLast = i == MoveCount - 1;
            text.Append(
                    GetAlgebraicNotation(
                        _moveHistory[i],
                        isLast ? AttackersToKing : _moveHistory[i + 1].PreviousAttackersToKing,
                        isLast && HasGameFinished && GameIsFinishedByCheckmate
                    )
                )
                .Append(' ');
        }
        return text.Append(
                ChessGameFinish switch
                {
                    null => "",
                    { IsDraw: true } => " 1/2-1/2",
                    { WinColor: ChessColor.White } => " 1-0",
                    _ => " 0-1",
                }
            )
            .ToString();
    }

    /// <summary>
    /// Creates a game by playing the moves of a text. If its result does not follow from the last position, the game
    /// ended by surrender or an agreed draw.
    /// </summary>
    public static ChessGame FromAlgebraicNotation(string text)
    {
        var game = new ChessGame();
        ChessGameFinish? agreed = null;
        foreach (var word in text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
        {
            var move = word[(word.LastIndexOf('.') + 1)..];
            agreed = move switch
            {
                "1-0" => new(ChessGameFinishType.Surrender, ChessColor.White),
                "0-1" => new(ChessGameFinishType.Surrender, ChessColor.Black),
                "1/2-1/2" => new(ChessGameFinishType.MutualAgreement),
                _ => null,
            };
            if (agreed is not null || move is "" or "*")
                continue;
            var read = game.GetAlgebraicNotationMove(move, game.PlayerTurn);
            game.ExecuteUncheckedMove(read.Move, read.PromotionType);
        }
        game.ChessGameFinish = game.CheckIfGameHasFinished() ?? agreed;
        return game;
    }

    /// <summary>Returns the legal move that a text describes, such as "Nbd7", "exd8=N+" or "O-O".</summary>
    public ChessMoveWithPromotion GetAlgebraicNotationMove(string text, ChessColor playerTurn)
    {
        if (text.Contains('O'))
            return new ChessMoveWithPromotion(ReadCastling(text, playerTurn));

        var rest = text.Replace("x", "").Replace("+", "").Replace("#", "");
        var type = ChessPieceType.Pawn;
        if (rest.Length > 0 && char.IsAsciiLetterUpper(rest[0]))
        {
            type = (ChessPieceType)PieceLetters.IndexOf(rest[0]);
            rest = rest[1..];
        }
        var promotion = ChessPieceType.Queen;
        if (rest.Split('=') is [var withoutPromotion, var letter])
        {
            rest = withoutPromotion;
            promotion = letter switch
            {
                "N" => ChessPieceType.Knight,
                "B" => ChessPieceType.Bishop,
                "R" => ChessPieceType.Rook,
                _ => ChessPieceType.Queen,
            };
        }
        if (rest.Length > 4)
            throw UnreadableMove("depart length error, case not handled, remaining algebraic notation : ", rest, text);

        // The text before the end square names the column, the row or the whole square from which the piece comes.
        if (rest.Length >= 2 && Enum.IsDefined(type))
        {
            var (hint, end) = (rest[..^2], ChessSquare.Parse(rest.AsSpan(^2)));
            foreach (var start in Board.Bitboard(type, playerTurn))
            {
                if (hint.All(start.Name.Contains) && MovableForPiece(start).Contains(end))
                    return new ChessMoveWithPromotion(new ChessMove(start, end), promotion);
            }
        }
        throw UnreadableMove(
            "Case not handled, high chance of chess game finish of imported pgn not same as our chess game, "
                + "remaining algebraic notation : ",
            rest,
            text
        );
    }

    /// <summary>
    /// Returns the legal move after which the pieces stand as in a FEN or EPD text. Other fields are not compared.
    /// </summary>
    public ChessMoveWithPromotion GetMoveFromFENorEPD(string text)
    {
        var fields = text.Split(' ');
        if (fields.Length is not (4 or 6) || fields[1].Length != 1)
            throw new FormatException($"Invalid epd or fen provided for move execution {text}");

        var wanted = PositionText.ReadBoard(fields[0]);
        var position = ChessPosition;
        foreach (var move in AllAvailableMoves(considerFinishCheck: false))
        {
            var promotes =
                Board[move.Start] is { IsPawn: true } && move.End.Row == ChessRow.PromotionRowFor(PlayerTurn);
            foreach (var promotion in promotes ? Enum.GetValues<ChessPieceType>() : [ChessPieceType.Queen])
            {
                var done = position.Execute(move, promotion);
                var found = position.Board.HasSamePiecePlacementAs(wanted);
                position.Undo(done);
                if (found)
                    return promotion.IsPromotionChoice
                        ? new ChessMoveWithPromotion(move, promotion)
                        : throw InvalidPromotion(promotion);
            }
        }
        throw new ChessMoveException(MoveException.IllegalMove, $"current EPD {position.EPD} vs {text}");
    }

    // Returns which part of the start square the notation needs. Has to be called before the move is made. Ignores
    // pieces that cannot legally make the move, for example because they are pinned.
    private DisambiguatingMove CheckIfMoveDisambiguate(ChessMove move)
    {
        if (HasGameFinished || Board[move.Start] is not { } piece)
            return DisambiguatingMove.None;

        var (others, onColumn, onRow) = (false, false, false);
        foreach (var twin in Board.Bitboard(piece))
        {
            if (twin == move.Start || !_position.LegalDestinations(twin)[move.End])
                continue;
            others = true;
            onColumn |= twin.Column == move.Start.Column;
            onRow |= twin.Row == move.Start.Row;
        }
        return (others, onColumn, onRow) switch
        {
            (false, _, _) => DisambiguatingMove.None,
            (_, true, true) => DisambiguatingMove.Both,
            (_, true, false) => DisambiguatingMove.Column,
            _ => DisambiguatingMove.Row,
        };
    }

    private ChessMove ReadCastling(string text, ChessColor playerTurn)
    {
        var right = text.Count('O') switch
        {
            2 => ChessCastlingRight.For(playerTurn)[0],
            3 => ChessCastlingRight.For(playerTurn)[1],
            _ => null,
        };
        return right is not null && MovableForPiece(right.CastlingMove.Start).Contains(right.CastlingMove.End)
            ? right.CastlingMove
            : throw UnreadableMove("False castle algebraic notation provided : ", text, text);
    }

    private static FormatException UnreadableMove(string problem, string rest, string text) =>
        new($"{problem}{rest} original : {text}");
}
