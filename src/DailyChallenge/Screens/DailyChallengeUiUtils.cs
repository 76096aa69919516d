using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Hands a place on the screen from one window to another, whose units and reading direction may differ.</summary>
public static class DailyChallengeUiUtils
{
    /// <summary>A tablet shows everything half as large again.</summary>
    public static float Scale => ScreenUtils.IsTablet ? 1.5f : 1;

    /// <summary>Two opposite corners, as fractions of the screen.</summary>
    public static Vector2[] GetRectCorners(Box rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.Corners(corners);
        var camera = rect.World.Camera;
        return [camera.ToView(corners[0]), camera.ToView(corners[2])];
    }

    /// <summary>The middle and the size that a box below this one has there. Its anchors have to be in the middle.</summary>
    public static (Vector2 Offset, Vector2 Size) GetOffsetAndSize(Vector2[] corners, Box parent)
    {
        var camera = parent.World.Camera;
        var (first, second) = (parent.ToLocal(camera.FromView(corners[0])), parent.ToLocal(camera.FromView(corners[1])));
        var middle = (Vector2.One / 2 - parent.Pivot) * parent.Size;
        return ((first + second) / 2 - middle, Vector2.Abs(second - first));
    }

    public static void PlaceAtCorners(Box box, Vector2[] corners)
    {
        (box.Offset, var size) = GetOffsetAndSize(corners, (Box)box.Parent!);
        box.ExtraSize = size;
    }
}
