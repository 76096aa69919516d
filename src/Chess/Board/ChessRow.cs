namespace KivoChess.Chess;

public enum ChessRow { One = 1, Two, Three, Four, Five, Six, Seven, Eight }

public static class ChessRowExtensions
{
    extension(ChessRow)
    {
        /// <summary>The row on which a side's pieces start.</summary>
        public static ChessRow StartFor(ChessColor color) => color.IsWhite ? ChessRow.One : ChessRow.Eight;

        /// <summary>The row on which a side's pawns are promoted.</summary>
        public static ChessRow PromotionRowFor(ChessColor color) => color.IsWhite ? ChessRow.Eight : ChessRow.One;
    }
}
