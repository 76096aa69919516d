using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>The pictures of the pieces on the board.</summary>
internal static class PiecePictures
{
    public static Picture Load(ChessPiece piece) =>
        World.Current.Assets.Load<Picture>(
            $"art/pieces/{piece.Color.Character}{char.ToUpperInvariant(piece.Character)}"
        );
}
