using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>Colours that mark tiles, with their meaning.</summary>
public static class TileTints
{
    /// <summary>Tiles to which the pressed piece can move.</summary>
    public static readonly Color Legal = new(0, 1, 0);

    /// <summary>Tile of a piece that cannot move, or tiles of a wrong move in a puzzle.</summary>
    public static readonly Color Refused = new(1, 0, 0);

    /// <summary>Tiles of the last move that the program has made.</summary>
    public static readonly Color Played = new(0, 1, 1);

    /// <summary>Tiles of a move that waits until the computer has moved.</summary>
    public static readonly Color Queued = new(1, 235 / 255f, 4 / 255f);

    private static readonly Color _darkTileTint = Color.Parse("#DDE6F0");

    private static readonly Dictionary<Color, Color> _displayColors = new()
    {
        [Legal] = Color.Parse("#86DDB3"),
        [Refused] = Color.Parse("#FF9A92"),
        [Played] = Color.Parse("#86D3EE"),
        [Queued] = Color.Parse("#F6DB85"),
    };

    /// <summary>Returns a softer colour for drawing the tint.</summary>
    public static Color ToDisplayColor(Color tint) => _displayColors.GetValueOrDefault(tint, tint);

    public static Color ToDisplayColor(Color tint, bool onDarkTile) =>
        onDarkTile ? ToDisplayColor(tint) * _darkTileTint : ToDisplayColor(tint);
}
