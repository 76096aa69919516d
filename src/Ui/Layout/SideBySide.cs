using System.Numerics;

namespace KivoChess.Ui;

/// <summary>Decides how screens with a picture and a sheet use a large window.</summary>
public static class SideBySide
{
    private const float MinAspectRatio = 1.1f;

    /// <summary>
    /// Returns whether a window of this size has the sheet beside the picture. In a square or tall window the sheet is
    /// below the picture.
    /// </summary>
    public static bool FitsInto(Vector2 window) => window.X > window.Y * MinAspectRatio;
}
