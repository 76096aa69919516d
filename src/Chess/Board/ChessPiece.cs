namespace KivoChess.Chess;

public enum ChessPieceType
{
    Pawn,
    Knight,
    Bishop,
    Rook,
    Queen,
    King,
}

/// <summary>Type and colour of a piece, stored in one byte: twice the type, plus 1 for Black.</summary>
public readonly record struct ChessPiece
{
    private const string Letters = "PpNnBbRrQqKk";
    private static readonly double[] _valuations = [1, 5, 5.25, 8, 12, 0];

    private readonly byte _rawValue;

    public ChessPiece(ChessPieceType type, ChessColor color) => _rawValue = (byte)((int)type * 2 + (int)color);

    private ChessPiece(int rawValue) => _rawValue = (byte)rawValue;

    /// <summary>0 to 11: white pawn, black pawn, white knight, and so on up to black king.</summary>
    public int RawValue => _rawValue;
    public ChessPieceType Type => (ChessPieceType)(_rawValue / 2);
    public ChessColor Color => (ChessColor)(_rawValue % 2);

    public bool IsPawn => Type == ChessPieceType.Pawn;
    public bool IsKnight => Type == ChessPieceType.Knight;
    public bool IsBishop => Type == ChessPieceType.Bishop;
    public bool IsRook => Type == ChessPieceType.Rook;
    public bool IsQueen => Type == ChessPieceType.Queen;
    public bool IsKing => Type == ChessPieceType.King;

    /// <summary>Letter of the piece in FEN and EPD texts: upper case for White, lower case for Black.</summary>
    public char Character => Letters[_rawValue];

    /// <summary>Letter of the piece in the notation of moves. Empty for a pawn.</summary>
    public string AlgebraicNotationChar => IsPawn ? "" : char.ToUpperInvariant(Character).ToString();

    /// <summary>Value of the piece for the computer opponent.</summary>
    public double Valuation => _valuations[(int)Type];

    public static ChessPiece Parse(char character) =>
        Letters.IndexOf(character) is var rawValue and >= 0
            ? new ChessPiece(rawValue)
            : throw new FormatException("Character does not exist for ChessPiece initialization");

    public override string ToString() => $"{Type}({Color.Character})";
}

public static class ChessPieceTypeExtensions
{
    extension(ChessPieceType type)
    {
        /// <summary>Whether a pawn can be promoted to this type.</summary>
        public bool IsPromotionChoice =>
            type is ChessPieceType.Knight or ChessPieceType.Bishop or ChessPieceType.Rook or ChessPieceType.Queen;
    }
}
