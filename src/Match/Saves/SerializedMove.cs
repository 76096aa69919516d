using KivoChess.Chess;
using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>A move in the format in which it is saved.</summary>
[KivoSerializerClass(2)]
public sealed class SerializedMove
{
    public SerializedMove() { }

    public SerializedMove(ChessMove move, ChessPieceType promotionType)
    {
        StartRawValue = (int)move.Start;
        EndRawValue = (int)move.End;
        PromotionType = (int)promotionType;
    }

    /// <summary>Number of the <see cref="ChessSquare"/>.</summary>
    [KivoSerializerField(1)]
    public int StartRawValue { get; set; }

    [KivoSerializerField(2)]
    public int EndRawValue { get; set; }

    /// <summary>Number of the <see cref="ChessPieceType"/>. It has a meaning only if a pawn was promoted.</summary>
    [KivoSerializerField(3)]
    public int PromotionType { get; set; }

    public ChessMove Move => new((ChessSquare)StartRawValue, (ChessSquare)EndRawValue);

    public override string ToString() => $"{StartRawValue} -> {EndRawValue}, promotion: {PromotionType}";
}
