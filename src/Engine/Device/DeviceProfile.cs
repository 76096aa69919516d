using System.Globalization;
using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// The phone or tablet that the game simulates. The game chooses its layouts by size and density of the device, and a
/// monitor has other values.
/// </summary>
/// <param name="Pixels">Width and height in portrait orientation.</param>
/// <param name="Scale">Pixels per layout unit.</param>
/// <param name="CanRotate">Whether the device can be rotated. Phones always stay in portrait orientation.</param>
/// <param name="CanResize">
/// Whether the screen has the size of the window. <paramref name="Pixels"/> is then only the initial size.
/// </param>
/// <param name="Insets">
/// Space that a notch or a system bar takes at each edge, in pixels and in portrait orientation.
/// </param>
public sealed record DeviceProfile(
    string Name,
    Vector2 Pixels,
    float Dpi,
    float Scale,
    bool CanRotate = false,
    bool CanResize = false,
    Insets Insets = default
)
{
    public static readonly DeviceProfile Phone = new("phone", new(1080, 2340), 420, 2.88f);
    public static readonly DeviceProfile PhoneShort = new("phone-short", new(750, 1334), 326, 2);
    public static readonly DeviceProfile Tablet = new("tablet", new(1668, 2388), 264, 2, CanRotate: true);

    /// <summary>A resizable window without a device, for programs that are used at a desk.</summary>
    public static readonly DeviceProfile Desk = new("desk", new(1194, 834), 96, 1, CanResize: true);

    /// <summary>Profiles that a player can choose.</summary>
    public static IReadOnlyList<DeviceProfile> All { get; } = [Phone, PhoneShort, Tablet];

    /// <summary>
    /// Returns the profile with this name. The message of the exception is for the person who typed the start option.
    /// </summary>
    public static DeviceProfile Named(string name) =>
        All.FirstOrDefault(profile => profile.Name == name)
        ?? throw new FormatException(
            $"'{name}' is no device: expected {string.Join(", ", All.Select(profile => profile.Name))}"
        );

    /// <summary>Reads "left top right bottom" in units, such as "0 44 0 34" for a notch and a home bar.</summary>
    public DeviceProfile WithInsets(string units)
    {
        var numbers = units.Split((char[])[' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var edges = new float[4];
        for (var i = 0; i < 4; i++)
        {
            var read =
                numbers.Length == 4
                && float.TryParse(numbers[i], NumberStyles.Float, CultureInfo.InvariantCulture, out edges[i]);
            if (!read || !(edges[i] >= 0 && edges[i] * Scale < Pixels.X / 2))
                throw new FormatException($"'{units}' are no insets: expected left top right bottom in units");
        }
        return this with { Insets = new(edges[0] * Scale, edges[1] * Scale, edges[2] * Scale, edges[3] * Scale) };
    }
}
