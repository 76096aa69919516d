/*
 * Writes a position field by field into a buffer that the caller provides, and builds the EPD and
 * FEN strings on top of that. Reading runs in two stages: ReadFEN first parses each field by
 * itself, then creates the position and lets FindFault judge it as a whole. A fault found there
 * ends in a FormatException, while an en passant target that does not fit the board is silently
 * dropped. ReadBoard also serves callers that compare only the placement of pieces, so it does not
 * check kings or turns. No state is kept between calls.
 */
using System.Globalization;

namespace KivoChess.Chess;

/// <summary>
/// Converts positions to and from text: FEN with six fields, or EPD with only the first four. Reading checks
/// everything, because positions can come from a server.
/// </summary>
internal static class PositionText
{
    /// <summary>Maximum length of an EPD text: 64 pieces, 7 separators and " w KQkq e3".</summary>
    public const int MaxEPDLength = 64 + 7 + 10;

    public static string WriteEPD(ChessPosition position)
    {
        Span<char> text = stackalloc char[MaxEPDLength];
        return new string(text[..WriteEPD(position, text)]);
    }

    public static string WriteFEN(ChessPosition position) =>
        $"{WriteEPD(position)} {position.HalfMoveClock} {position.FullMoves}";

    /// <summary>
    /// Returns the number of characters written, so that a caller can compare positions without
    /// creating a string. The buffer needs room for MaxEPDLength characters, and what follows the
    /// returned length is not part of the text.
    /// </summary>
    public static int WriteEPD(ChessPosition position, Span<char> text)
    {
        var length = WriteBoard(position.Board, text);
        text[length++] = ' ';
        text[length++] = position.PlayerTurn.Character;
        text[length++] = ' ';
        length += position.CastlingRights.Write(text[length..]);
        text[length++] = ' ';
        var target = position.EnPassantTarget?.Name ?? "-";
        target.CopyTo(text[length..]);
        return length + target.Length;
    }

    public static ChessPosition ReadFEN(string fen)
    {
        // Two blanks in a row produce an empty field, so such a text fails the count of six.
        var fields = fen.Split(' ');
        if (fields.Length != 6 || fields[1].Length != 1)
            throw new FormatException($"Invalid fen provided for ChessPosition initialization {fen}");

        var board = ReadBoard(fields[0]);
        var playerTurn = ChessColor.Parse(fields[1][0]);
        var rights = ChessCastling.Parse(fields[2]);
        if (!TryReadNumber(fields[4], out var halfMoveClock))
            throw new FormatException($"Invalid half moves on fen for ChessPosition initialization {fields[4]}");
        if (!TryReadNumber(fields[5], out var fullMoves) || fullMoves == 0)
            throw new FormatException($"Invalid full moves on fen for ChessPosition initialization {fields[5]}");
        if (fields[3] != "-" && fields[3].Length != 2)
            throw new FormatException($"Invalid enpassant part of fen for ChessPosition initialization {fields[3]}");
        var target = fields[3] == "-" ? default(ChessSquare?) : ChessSquare.Parse(fields[3]);

        var position = new ChessPosition(
            board,
            playerTurn,
            rights,
            IsValidEnPassantTarget(target, board, playerTurn) ? target : null,
            halfMoveClock,
            fullMoves
        );
        // These checks need the finished position, because they depend on how pieces, turn and
        // clock fit together.
        return FindFault(position) is { } fault
            ? throw new FormatException($"Invalid fen provided for ChessPosition initialization {fen}: {fault}")
            : position;
    }

    public static ChessBoard ReadBoard(string text)
    {
        var rows = text.Split('/');
        if (rows.Length != 8 || text.Contains(' '))
            throw new FormatException($"Invalid board part of FEN string for ChessBoard initialization {text}");

        // Places the pieces from row 8 down to row 1. Do not change this order, because the computer opponent tries
        // moves in the order in which pieces were placed.
        var board = new ChessBoard();
        for (var row = ChessRow.Eight; row >= ChessRow.One; row--)
        {
            // The text starts with row 8, so row 8 reads index 0 and row 1 reads index 7.
            var pieces = ReadRow(rows[ChessRow.Eight - row]);
            for (var column = ChessColumn.A; column <= ChessColumn.H; column++)
                board[ChessSquare.At(column, row)] = pieces[column - ChessColumn.A];
        }
        return board;
    }

    private static int WriteBoard(ChessBoard board, Span<char> text)
    {
        var length = 0;
        for (var row = ChessRow.Eight; row >= ChessRow.One; row--)
        {
            // Counts the empty squares since the last piece or the start of the row. A row with
            // only a pawn on e becomes "4P3": the 4 is written on reaching the pawn, the 3 after
            // the loop. The count is at most 8, so one digit is enough.
            var empty = 0;
            for (var column = ChessColumn.A; column <= ChessColumn.H; column++)
            {
                if (board[ChessSquare.At(column, row)] is not { } piece)
                {
                    empty++;
                    continue;
                }
                if (empty > 0)
                    text[length++] = (char)('0' + empty);
                empty = 0;
                text[length++] = piece.Character;
            }
            if (empty > 0)
                text[length++] = (char)('0' + empty);
            if (row > ChessRow.One)
                text[length++] = '/';
        }
        return length;
    }

    /// <summary>
    /// Returns exactly eight entries from column a to h, with null for an empty square.
    /// </summary>
    private static List<ChessPiece?> ReadRow(string text)
    {
        var pieces = new List<ChessPiece?>(8);
        foreach (var character in text)
        {
            // A digit adds that many nulls, so "pp6" gives 2 + 6 = 8 entries. A 9 makes the row
            // too long and is caught by the count below.
            if (char.IsAsciiDigit(character))
                pieces.AddRange(new ChessPiece?[character - '0']);
            else
                pieces.Add(ChessPiece.Parse(character));
        }
        return pieces.Count == 8
            ? pieces
            : throw new FormatException("Board part of FEN string error, make sure the FEN string provided is valid");
    }

    /// <summary>
    /// NumberStyles.None accepts digits only, so signs, blanks and an empty text return false, as
    /// does a number too large for uint.
    /// </summary>
    private static bool TryReadNumber(string text, out uint number) =>
        uint.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number);

    // Returns whether a pawn has just skipped the en passant target. Any other target in a FEN text is ignored.
    private static bool IsValidEnPassantTarget(ChessSquare? target, ChessBoard board, ChessColor playerTurn)
    {
        if (target is not { } passed || passed.Row != (playerTurn.IsWhite ? ChessRow.Six : ChessRow.Three))
            return false;
        // A step of 8 is one row. With White to move and target e6, the black pawn must stand on
        // e5. The row check above keeps this square on the board.
        var pawn = passed + (playerTurn.IsWhite ? -8 : 8);
        return board[passed] is null && board[pawn] == new ChessPiece(ChessPieceType.Pawn, playerTurn.Inverse());
    }

    /// <summary>
    /// Returns the first fault found, or null for a usable position.
    /// </summary>
    private static string? FindFault(ChessPosition position)
    {
        var board = position.Board;
        var waiting = position.PlayerTurn.Inverse();
        // The kings are counted first, so attackers are looked up only when each side has one
        // king. A clock of exactly 100 half moves passes, because the game can end in that
        // position, but 101 cannot be reached.
        return board.Bitboard(ChessPieceType.King, ChessColor.White).Count != 1 ? "White needs one king"
            : board.Bitboard(ChessPieceType.King, ChessColor.Black).Count != 1 ? "Black needs one king"
            : !board.AttackersToKing(waiting).IsEmpty ? $"{waiting} is in check, but it is not its turn"
            : position.HalfMoveClock > 100 ? "the game would have ended by the fifty-move rule"
            : null;
    }
}
