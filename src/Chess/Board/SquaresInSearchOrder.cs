namespace KivoChess.Chess;

/// <summary>
/// The occupied squares in the order in which the computer opponent tries moves. The opponent plays the first of
/// several equally good moves, so its choices depend on this order. A piece keeps its index when it moves. A new piece
/// gets the index that was freed last, or a new one at the end.
/// </summary>
internal sealed class SquaresInSearchOrder
{
    private const byte NoSquare = 64;

    private readonly byte[] _squares = new byte[64];
    private readonly byte[] _indexBySquare = new byte[64];
    private readonly byte[] _freeIndices = new byte[64];
    private int _length;
    private int _freeCount;

    public void Add(ChessSquare square)
    {
        var place = _freeCount > 0 ? _freeIndices[--_freeCount] : (byte)_length++;
        _squares[place] = (byte)square;
        _indexBySquare[(int)square] = place;
    }

    public void Remove(ChessSquare square)
    {
        var place = _indexBySquare[(int)square];
        _squares[place] = NoSquare;
        _freeIndices[_freeCount++] = place;
    }

    public void Move(ChessSquare from, ChessSquare to)
    {
        var place = _indexBySquare[(int)from];
        _squares[place] = (byte)to;
        _indexBySquare[(int)to] = place;
    }

    public SquaresInSearchOrder Clone()
    {
        var clone = new SquaresInSearchOrder { _length = _length, _freeCount = _freeCount };
        _squares.CopyTo(clone._squares, 0);
        _indexBySquare.CopyTo(clone._indexBySquare, 0);
        _freeIndices.CopyTo(clone._freeIndices, 0);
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
                if ((int)Current != NoSquare)
                    return true;
            }
            return false;
        }
    }
}
