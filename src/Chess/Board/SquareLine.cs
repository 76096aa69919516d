namespace KivoChess.Chess;

/// <summary>
/// The occupied squares, standing in line. Moves are tried in this order and the first of equally good ones is played,
/// so the computer opponent's choices depend on it: a piece keeps its place when it moves, and a newcomer takes
/// the place vacated last, or else the end of the line.
/// </summary>
internal sealed class SquareLine
{
    private const byte Vacant = 64;

    private readonly byte[] _squares = new byte[64];
    private readonly byte[] _places = new byte[64];
    private readonly byte[] _vacated = new byte[64];
    private int _length;
    private int _vacatedCount;

    public void Add(ChessSquare square)
    {
        var place = _vacatedCount > 0 ? _vacated[--_vacatedCount] : (byte)_length++;
        _squares[place] = (byte)square;
        _places[(int)square] = place;
    }

    public void Remove(ChessSquare square)
    {
        var place = _places[(int)square];
        _squares[place] = Vacant;
        _vacated[_vacatedCount++] = place;
    }

    public void Move(ChessSquare from, ChessSquare to)
    {
        var place = _places[(int)from];
        _squares[place] = (byte)to;
        _places[(int)to] = place;
    }

    public SquareLine Clone()
    {
        var clone = new SquareLine { _length = _length, _vacatedCount = _vacatedCount };
        _squares.CopyTo(clone._squares, 0);
        _places.CopyTo(clone._places, 0);
        _vacated.CopyTo(clone._vacated, 0);
        return clone;
    }

    public Enumerator GetEnumerator() => new(_squares.AsSpan(0, _length));

    public ref struct Enumerator(ReadOnlySpan<byte> squares)
    {
        private readonly ReadOnlySpan<byte> _squares = squares;
        private int _next;

        public ChessSquare Current { get; private set; }

        public bool MoveNext()
        {
            while (_next < _squares.Length)
            {
                Current = (ChessSquare)_squares[_next++];
                if ((int)Current != Vacant)
                    return true;
            }
            return false;
        }
    }
}
