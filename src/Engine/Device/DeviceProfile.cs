using System.Globalization;
using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// The phone or tablet that the game believes to run on. A monitor has neither its size nor its density,
/// and the game chooses layouts by both.
/// </summary>
/// <param name="Pixels">Width and height, held upright.</param>
/// <param name="Scale">Pixels per unit of layout.</param>
/// <param name="CanRotate">Tablets can be turned; phones stay upright.</param>
/// <param name="CanResize">The screen is the window itself, as large as the player makes it; the pixels are only what it begins with.</param>
/// <param name="Insets">What a notch or a bar of the system takes away at each edge, in pixels, held upright.</param>
public sealed record DeviceProfile(string Name, Vector2 Pixels, float Dpi, float Scale, bool CanRotate = false, bool CanResize = false, Insets Insets = default)
{
    public static readonly DeviceProfile Phone = new("phone", new(1080, 2340), 420, 2.88f);
    public static readonly DeviceProfile PhoneShort = new("phone-short", new(750, 1334), 326, 2);
    public static readonly DeviceProfile Tablet = new("tablet", new(1668, 2388), 264, 2, CanRotate: true);

    /// <summary>No device to hold: a window for programs that are used at a desk.</summary>
    public static readonly DeviceProfile Desk = new("desk", new(1194, 834), 96, 1, CanResize: true);

    /// <summary>What the game can be told to run on.</summary>
    public static IReadOnlyList<DeviceProfile> All { get; } = [Phone, PhoneShort, Tablet];

    /// <summary>Reads what a start option gives; the message of the exception is meant for whoever typed it.</summary>
    public static DeviceProfile Named(string name) =>
        All.FirstOrDefault(profile => profile.Name == name)
        ?? throw new FormatException($"'{name}' is no device: expected {string.Join(", ", All.Select(profile => profile.Name))}");

    /// <summary>Reads "left top right bottom" in units, such as "0 44 0 34" for a notch and a home bar.</summary>
    public DeviceProfile WithInsets(string units)
    {
        var numbers = units.Split((char[])[' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var edges = new float[4];
        for (var i = 0; i < 4; i++)
        {
            var read = numbers.Length == 4 && float.TryParse(numbers[i], NumberStyles.Float, CultureInfo.InvariantCulture, out edges[i]);
            if (!read || !(edges[i] >= 0 && edges[i] * Scale < Pixels.X / 2)) throw new FormatException($"'{units}' are no insets: expected left top right bottom in units");
        }
        return this with { Insets = new(edges[0] * Scale, edges[1] * Scale, edges[2] * Scale, edges[3] * Scale) };
    }
}
