/*
 * Lifts one tile at a time and moves a single shadow sprite below it; the remembered tile is null
 * while nothing is lifted.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Makes the selected tile look lifted, with a shadow below it.</summary>
public sealed class SelectedTileShadowHandler : Component
{
    private const float ShadowOffset = 0.01f;

    [Authored]
    private Sprite _shadow = null!;
    private KivoChessTile? _tile;

    public ChessSquare? Square => _tile is null ? null : (ChessSquare)_tile.Index;

    public float Alpha
    {
        set => _shadow.Color = Color.White.WithAlpha(value);
    }

    public void ShowShadowOnTile(KivoChessTile tile)
    {
        // Lowers the former tile, which would stay lifted once the field is overwritten.
        HideShadow();
        _tile = tile;
        tile.IsLifted = true;
        // A move animation may have faded this reused sprite to 0.
        Alpha = 1;
        _shadow.Node.Position = tile.Node.Position - new Vector3(0, ShadowOffset, 0);
        _shadow.Node.Active = true;
    }

    public void HideShadow()
    {
        if (_tile is null)
            return;
        _tile.IsLifted = false;
        _tile = null;
        _shadow.Node.Active = false;
    }
}
