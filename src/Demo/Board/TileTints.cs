using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>What the colours on the board mean, and how they look.</summary>
public static class TileTints
{
    /// <summary>Where the pressed piece may go.</summary>
    public static readonly Color Legal = new(0, 1, 0);

    /// <summary>Nothing can be done from here; or the puzzle refuses this move.</summary>
    public static readonly Color Refused = new(1, 0, 0);

    /// <summary>The move that the program made last.</summary>
    public static readonly Color Played = new(0, 1, 1);

    /// <summary>A move that waits for the computer's.</summary>
    public static readonly Color Queued = new(1, 235 / 255f, 4 / 255f);

    private static readonly Color _darkTileTint = Color.Parse("#DDE6F0");

    private static readonly Dictionary<Color, Color> _displayColors = new()
    {
        [Legal] = Color.Parse("#86DDB3"),
        [Refused] = Color.Parse("#FF9A92"),
        [Played] = Color.Parse("#86D3EE"),
        [Queued] = Color.Parse("#F6DB85"),
    };

    /// <summary>The same colour, as it is pleasant to look at.</summary>
    public static Color ToDisplayColor(Color tint) => _displayColors.GetValueOrDefault(tint, tint);

    public static Color ToDisplayColor(Color tint, bool onDarkTile) => onDarkTile ? ToDisplayColor(tint) * _darkTileTint : ToDisplayColor(tint);
}
