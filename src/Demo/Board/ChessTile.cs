using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>One square of the board on the table.</summary>
public sealed class ChessTile(int index)
{
    /// <summary>A1 is 0, B1 is 1, H8 is 63.</summary>
    public int Index { get; } = index;

    public ChessSquare Square => (ChessSquare)Index;
    public bool IsDark => Square.Color.IsBlack;

    /// <summary>The middle of the tile. A1 lies to the left and near the viewer, where x and z are greatest.</summary>
    public Vector3 Place { get; } = new(3.5f - index % 8, 0, 3.5f - index / 8);

    /// <summary>What the tile is tinted with; none leaves it as it is.</summary>
    public Color? Tint { get; set; }

    public ChessPiece? Piece { get; set; }
}
