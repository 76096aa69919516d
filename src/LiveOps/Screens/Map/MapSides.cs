using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// Continues the ground of a map on both sides. Its pictures are as wide as a tablet, and a window can be wider. They are drawn so that their right edge
/// continues at their left one.
/// </summary>
internal static class MapSides
{
    /// <summary>Half the width of the widest screen, in units.</summary>
    private static readonly float _maxHalfWidth = 1.5f * ScreenUtils.TabletReferenceResolution.Y;

    /// <summary>Adds copies beside every picture of a map piece that covers the width of a tablet.</summary>
    /// <param name="repeated">How much of the pictures is repeated, from their outer edge. Less than 1 leaves out what may be there only once, in their middle.</param>
    public static void Continue(MapElementWithBackground piece, float repeated = 1)
    {
        foreach (var picture in piece.Node.AllBelow<Image>().Where(static image => image.Box.ExtraSize.X >= ScreenUtils.TabletReferenceResolution.Y).ToArray())
        {
            var original = picture.Node.Copy();
            var (width, strip) = (picture.Box.ExtraSize.X, picture.Box.ExtraSize.X * repeated);
            for (var start = width / 2; start < _maxHalfWidth; start += strip)
                foreach (var side in (int[])[-1, 1]) Add(original, picture.Box, side, start + strip / 2, strip);
            original.Destroy();
        }
    }

    private static void Add(Node original, Box picture, int side, float middle, float strip)
    {
        var size = picture.Size;
        var frame = new Box("Side", picture) { ExtraSize = new(strip, size.Y), Offset = new(side * middle, 0) };
        if (strip < size.X) frame.Add<Clip>();
        var copy = (Box)original.Copy(frame);
        (copy.Anchors, copy.Pivot, copy.ExtraSize, copy.Offset) = (Anchors.Center, new Vector2(0.5f), size, new(side * (size.X - strip) / 2, 0));
    }
}
