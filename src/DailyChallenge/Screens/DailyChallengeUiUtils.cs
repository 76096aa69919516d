using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Converts positions between windows, which may have different units and reading directions.</summary>
public static class DailyChallengeUiUtils
{
    /// <summary>Scale of the daily challenge's screens, which are larger on tablets.</summary>
    public static float Scale => ScreenUtils.IsTablet ? 1.5f : 1;

    /// <summary>Returns two opposite corners of a box, as fractions of the screen.</summary>
    public static Vector2[] GetRectCorners(Box rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.Corners(corners);
        var camera = rect.World.Camera;
        return [camera.ToViewFraction(corners[0]), camera.ToViewFraction(corners[2])];
    }

    /// <summary>
    /// Returns the offset and size that a child of this box needs to fill the area between two corners. The child's
    /// anchors have to be in the middle.
    /// </summary>
    public static (Vector2 Offset, Vector2 Size) GetOffsetAndSize(Vector2[] corners, Box parent)
    {
        var camera = parent.World.Camera;
        var (first, second) = (
            parent.ToLocal(camera.FromViewFraction(corners[0])),
            parent.ToLocal(camera.FromViewFraction(corners[1]))
        );
        var middle = (Vector2.One / 2 - parent.Pivot) * parent.Size;
        return ((first + second) / 2 - middle, Vector2.Abs(second - first));
    }

    public static void PlaceAtCorners(Box box, Vector2[] corners)
    {
        (box.Offset, var size) = GetOffsetAndSize(corners, (Box)box.Parent!);
        box.ExtraSize = size;
    }
}
