namespace KivoChess.Chess;

/// <summary>The castling rights that both sides still have.</summary>
public readonly struct ChessCastling : IEquatable<ChessCastling>
{
    private const string Letters = "KQkq";

    // One bit for each castling right, and the order in which the FEN text named the rights (two bits each), so that
    // the same text can be written again.
    private readonly byte _rights;
    private readonly byte _order;

    private ChessCastling(int held, int order)
    {
        _rights = (byte)held;
        _order = (byte)order;
    }

    public static ChessCastling All { get; } = Parse(Letters);

    public bool IsEmpty => _rights == 0;

    /// <summary>Reads the castling field of a FEN or EPD text.</summary>
    public static ChessCastling Parse(string text)
    {
        if (text == "-")
            return default;
        if (text.Length == 0)
            throw new FormatException("Provided an empty string for ChessCastling initialisation");

        var (held, order, place) = (0, 0, 0);
        foreach (var letter in text)
        {
            var right = Letters.IndexOf(letter);
            if (right < 0)
                throw new FormatException($"Invalid string for ChessCastling initialization provided {text}");
            if ((held & 1 << right) != 0)
                continue;
            held |= 1 << right;
            order |= right << 2 * place++;
        }
        return new ChessCastling(held, order);
    }

    public bool Contains(ChessCastlingRight right) => (_rights & 1 << right.Index) != 0;

    /// <summary>
    /// Returns the rights that remain after a move. A right is lost when any piece leaves or enters the start square of
    /// its king or rook.
    /// </summary>
    public ChessCastling After(ChessMove move) =>
        _rights == 0 ? this : new ChessCastling(_rights & ~(RightsLostAt(move.Start) | RightsLostAt(move.End)), _order);

    public override string ToString()
    {
        Span<char> text = stackalloc char[Letters.Length];
        return new string(text[..Write(text)]);
    }

    internal int Write(Span<char> text)
    {
        if (IsEmpty)
        {
            text[0] = '-';
            return 1;
        }

        var (length, rest) = (0, (int)_rights);
        for (var place = 0; rest != 0; place++)
        {
            var right = _order >> 2 * place & 3;
            if ((rest & 1 << right) == 0)
                continue;
            rest ^= 1 << right;
            text[length++] = Letters[right];
        }
        return length;
    }

    public bool Equals(ChessCastling other) => _rights == other._rights;

    public override bool Equals(object? obj) => obj is ChessCastling other && Equals(other);

    public override int GetHashCode() => _rights;

    public static bool operator ==(ChessCastling a, ChessCastling b) => a.Equals(b);

    public static bool operator !=(ChessCastling a, ChessCastling b) => !a.Equals(b);

    private static int RightsLostAt(ChessSquare square) =>
        square switch
        {
            ChessSquare.H1 => 0b0001,
            ChessSquare.A1 => 0b0010,
            ChessSquare.E1 => 0b0011,
            ChessSquare.H8 => 0b0100,
            ChessSquare.A8 => 0b1000,
            ChessSquare.E8 => 0b1100,
            _ => 0,
        };
}
