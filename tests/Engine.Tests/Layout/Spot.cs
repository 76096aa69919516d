using System.Globalization;
using System.Numerics;

namespace KivoChess.Engine.Tests.Layout;

/// <summary>
/// Describes the position of a box in its parent, measured from the upper left: "left top width height".
/// </summary>
internal static class Spot
{
    public static string Place(this Box box)
    {
        var (around, corners) = (((Box)box.Parent!).Rect, new Vector3[4]);
        box.Corners(corners);
        var (low, high) = (((Box)box.Parent!).ToLocal(corners[0]), ((Box)box.Parent!).ToLocal(corners[2]));
        return string.Join(
            ' ',
            new[] { low.X - around.Left, around.Top - high.Y, high.X - low.X, high.Y - low.Y }.Select(number =>
                (MathF.Round(number, 2) + 0f).ToString(CultureInfo.InvariantCulture)
            )
        );
    }

    public static string Places(this Box box) =>
        string.Join(" | ", box.Children.OfType<Box>().Where(child => child.Active).Select(Place));
}

/// <summary>A text whose letters are 10 wide and 20 high, and which can be wrapped after each letter.</summary>
internal sealed class Letters : Component, ISized
{
    public int Count { get; set; }

    public SizeRequest GetSizeRequest(Axis axis)
    {
        var perLine = Math.Clamp((int)((Box.Size.X + 0.01f) / 10), 1, Math.Max(Count, 1));
        return axis == Axis.Horizontal ? new(-1, Count * 10, -1) : new(-1, (Count + perLine - 1) / perLine * 20, -1);
    }
}
