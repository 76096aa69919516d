using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>One tile of the board.</summary>
public sealed class ChessTile(int index)
{
    /// <summary>Index from 0 for A1 and 1 for B1 to 63 for H8.</summary>
    public int Index { get; } = index;

    public ChessSquare Square => (ChessSquare)Index;
    public bool IsDark => Square.Color.IsBlack;

    /// <summary>Middle of the tile. A1 is at the left and near the viewer, where X and Z are greatest.</summary>
    public Vector3 Place { get; } = new(3.5f - index % 8, 0, 3.5f - index / 8);

    /// <summary>Colour that the tile is tinted with, or null.</summary>
    public Color? Tint { get; set; }

    public ChessPiece? Piece { get; set; }
}
