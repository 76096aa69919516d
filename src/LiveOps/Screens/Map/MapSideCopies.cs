using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// Continues the pictures of a map on both sides, because a window can be wider than a tablet. The right edge of each
/// picture fits its own left edge.
/// </summary>
internal static class MapSideCopies
{
    /// <summary>Half the width of the widest screen, in units.</summary>
    private static readonly float _maxHalfWidth = 1.5f * ScreenUtils.TabletReferenceResolution.Y;

    /// <summary>
    /// How far a clipped copy covers its neighbour, in units. Clips and pictures are rounded differently, so without
    /// this overlap a line of the background would be visible in the water at some sizes of the window. Complete copies
    /// only touch, because their hills are transparent and would be lighter where they overlap.
    /// </summary>
    private const float ClippedCopyOverlap = 1;

    /// <summary>Adds copies on both sides of every picture that is as wide as a tablet.</summary>
    /// <param name="repeated">
    /// Fraction of the picture that is repeated, from its outer edge. A value below 1 leaves out things in the middle
    /// that may appear only once.
    /// </param>
    public static void AddTo(MapElementWithBackground element, float repeated = 1)
    {
        foreach (
            var picture in element
                .Node.AllBelow<Image>()
                .Where(static image => image.Box.ExtraSize.X >= ScreenUtils.TabletReferenceResolution.Y)
                .ToArray()
        )
        {
            var original = picture.Node.Copy();
            var (width, strip) = (picture.Box.ExtraSize.X, picture.Box.ExtraSize.X * repeated);
            var overlap = repeated < 1 ? ClippedCopyOverlap : 0;
            for (var start = width / 2 - overlap; start < _maxHalfWidth; start += strip - overlap)
                foreach (var side in (int[])[-1, 1])
                    Add(original, picture.Box, side, start + strip / 2, strip);
            original.Destroy();
        }
    }

    private static void Add(Node original, Box picture, int side, float middle, float strip)
    {
        var size = picture.Size;
        var frame = new Box("Side", picture) { ExtraSize = new(strip, size.Y), Offset = new(side * middle, 0) };
        if (strip < size.X)
            frame.Add<Clip>();
        var copy = (Box)original.Copy(frame);
        copy.Anchors = Anchors.Center;
        copy.Pivot = new Vector2(0.5f);
        copy.ExtraSize = size;
        copy.Offset = new(side * (size.X - strip) / 2, 0);
    }
}
