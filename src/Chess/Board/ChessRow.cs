namespace KivoChess.Chess;

public enum ChessRow
{
    One = 1,
    Two,
    Three,
    Four,
    Five,
    Six,
    Seven,
    Eight,
}

public static class ChessRowExtensions
{
    extension(ChessRow)
    {
        /// <summary>Returns the row on which the pieces of a colour start.</summary>
        public static ChessRow StartFor(ChessColor color) => color.IsWhite ? ChessRow.One : ChessRow.Eight;

        public static ChessRow PromotionRowFor(ChessColor color) => color.IsWhite ? ChessRow.Eight : ChessRow.One;
    }
}
