using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>The letters and numbers along two edges of the board, each in a corner of its tile.</summary>
public sealed class BoardNotation : Component
{
    /// <summary>Text size relative to the tile.</summary>
    private const float RelativeSize = 0.19f;

    /// <summary>Text size relative to a large tile.</summary>
    private const float RelativeSizeOnLargeTiles = 0.14f;

    /// <summary>Smallest readable text size, in units of the screen.</summary>
    private const float MinSize = 8;

    // Distances from the middle of a tile to the middle of its letter or number.
    private static readonly Vector3 _letterOffset = new(0.0962f, -0.0911f, 0);
    private static readonly Vector3 _numberOffset = new(-0.0988f, 0.0902f, 0);

    /// <summary>
    /// Additional distance on large tiles. It moves the smaller text further into its corner, away from the pieces.
    /// </summary>
    private static readonly Vector3 _towardsCorner = new(0.0048f, -0.0048f, 0);

    [Authored]
    private Asset<Label> _symbol;
    private readonly Label[] _letters = new Label[8];
    private readonly Label[] _numbers = new Label[8];
    private ConfigsHolder _configs = null!;

    private static bool HasLargeTiles => ScreenUtils.IsTablet;

    public void Init(ConfigsHolder configs)
    {
        _configs = configs;
        var shift = HasLargeTiles ? _towardsCorner : default;
        for (var i = 0; i < 8; i++)
        {
            _letters[i] = CreateLabel((char)('A' + i), BoardPlaces.Centre((ChessSquare)i) + _letterOffset + shift);
            _numbers[i] = CreateLabel(
                (char)('1' + i),
                BoardPlaces.Centre((ChessSquare)(8 * i)) + _numberOffset - shift
            );
        }
    }

    /// <param name="tileScreenSize">The width of a tile in units of the screen.</param>
    public void SetScale(float tileScreenSize)
    {
        var unit = BoardPlaces.TileSize / tileScreenSize;
        var size = MathF.Max((HasLargeTiles ? RelativeSizeOnLargeTiles : RelativeSize) * tileScreenSize, MinSize);
        foreach (var label in (Label[])[.. _letters, .. _numbers])
        {
            label.Size = size;
            label.Node.Scale = new(unit);
        }
    }

    /// <summary>Sets the text colour on a tile, which is stronger on marked tiles.</summary>
    public void SetTileNotationColor(ChessSquare tile, bool isMarked)
    {
        if (LetterOn(tile) is null && NumberOn(tile) is null)
            return;
        var colors = _configs.ColorsConfig;
        var color =
            isMarked ? colors.BoardNotationSelectedColor
            : tile.Color.IsBlack ? colors.BoardNotationBlackTileColor
            : colors.BoardNotationWhiteTileColor;
        LetterOn(tile)?.Color = color;
        NumberOn(tile)?.Color = color;
    }

    public void ShowAll()
    {
        foreach (var label in _letters)
            label.Node.Active = true;
        foreach (var label in _numbers)
            label.Node.Active = true;
    }

    /// <summary>Hides the texts on a tile, to make room for the symbols of board aids in its corners.</summary>
    public void HideAtTile(ChessSquare tile)
    {
        LetterOn(tile)?.Node.Active = false;
        NumberOn(tile)?.Node.Active = false;
    }

    private Label? LetterOn(ChessSquare tile) => tile.Row == ChessRow.One ? _letters[(int)tile] : null;

    private Label? NumberOn(ChessSquare tile) => tile.Column == ChessColumn.A ? _numbers[(int)tile / 8] : null;

    private Label CreateLabel(char text, Vector3 at)
    {
        var label = _symbol.Value.Copy(Node);
        label.Text = text.ToString();
        label.Node.Position = at;
        return label;
    }
}
