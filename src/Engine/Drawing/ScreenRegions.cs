using System.Numerics;
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Describes where and how a visual or clip was drawn. As long as none of these values changes, its pixels stay the
/// same.
/// </summary>
/// <param name="DrawnBounds">See <see cref="Visual.DrawnBounds"/>.</param>
/// <param name="Changes">See <see cref="Node.LookVersion"/>.</param>
internal readonly record struct DrawnLook(Matrix3x2 ToSurface, Rect Area, Rect? DrawnBounds, Color Tone, int Changes)
{
    /// <summary>
    /// Extra distance in pixels. A visual may draw a little outside its bounds, because edges are smoothed and moved to
    /// whole pixels.
    /// </summary>
    private const float MarginPixels = 2;

    /// <summary>Returns whether the visual may have pixels in this part of the picture.</summary>
    public bool Overlaps(SKRectI part)
    {
        if (Tone.A <= 0)
            return false;
        if (DrawnBounds is not { } reach)
            return true;
        var half = Vector2.Abs(reach.Size / 2);
        var size =
            Vector2.Abs(new(ToSurface.M11, ToSurface.M12)) * half.X
            + Vector2.Abs(new(ToSurface.M21, ToSurface.M22)) * half.Y
            + new Vector2(MarginPixels);
        var (low, high) = (
            Vector2.Transform(reach.Center, ToSurface) - size,
            Vector2.Transform(reach.Center, ToSurface) + size
        );
        return part.Left < high.X && part.Right > low.X && part.Top < high.Y && part.Bottom > low.Y;
    }
}

/// <summary>
/// Divides a picture into squares and finds those in which something has changed, so that only these are drawn again.
/// Each square is always drawn separately, because the smoothing of a round edge depends a little on where the edge is
/// cut off.
/// </summary>
internal sealed class ScreenRegions
{
    private const int RegionSize = 256;

    private readonly List<SKRectI> _unchanged = [];
    private Vector2 _size;

    /// <summary>Squares that have to be drawn again.</summary>
    public List<SKRectI> Changed { get; } = [];

    /// <summary>Sets the size of the picture. If it is a new size, all squares have to be drawn.</summary>
    public void Resize(Vector2 size)
    {
        if (size == _size)
            return;
        _size = size;
        _unchanged.Clear();
        Changed.Clear();
        for (var y = 0; y < size.Y; y += RegionSize)
        for (var x = 0; x < size.X; x += RegionSize)
            Changed.Add(new(x, y, Math.Min(x + RegionSize, (int)size.X), Math.Min(y + RegionSize, (int)size.Y)));
    }

    /// <summary>
    /// Marks all squares as unchanged, after they were drawn. Returns the smallest rectangle around those that had
    /// changed.
    /// </summary>
    public SKRectI EndFrame()
    {
        var bounds = SKRectI.Empty;
        foreach (var square in Changed)
            bounds = bounds.IsEmpty ? square : SKRectI.Union(bounds, square);
        _unchanged.AddRange(Changed);
        Changed.Clear();
        return bounds;
    }

    public void MarkAllChanged()
    {
        Changed.AddRange(_unchanged);
        _unchanged.Clear();
    }

    /// <summary>
    /// Marks the square that has not been drawn for the longest time, so that the images in it are used from time to
    /// time. Otherwise <see cref="Rasters"/> would remove them although they are still visible.
    /// </summary>
    public void MarkOldestChanged()
    {
        if (_unchanged.Count == 0)
            return;
        Changed.Add(_unchanged[0]);
        _unchanged.RemoveAt(0);
    }

    /// <summary>
    /// Saves the new look of a visual. If it is different from the last one, marks the squares where the visual was and
    /// where it is now.
    /// </summary>
    public void Compare(ref DrawnLook last, in DrawnLook now)
    {
        if (now == last)
            return;
        MarkChanged(last);
        MarkChanged(now);
        last = now;
    }

    /// <summary>
    /// Marks the squares that show this node or the nodes below it. Called when they are added or removed, or change
    /// their position in the drawing order.
    /// </summary>
    public void MarkNodeChanged(Node node)
    {
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is Visual visual)
                Compare(ref visual.LastLook, default);
        for (var i = 0; i < node.Children.Count; i++)
            MarkNodeChanged(node.Children[i]);
    }

    private void MarkChanged(in DrawnLook look)
    {
        for (var i = _unchanged.Count - 1; i >= 0; i--)
        {
            if (!look.Overlaps(_unchanged[i]))
                continue;
            Changed.Add(_unchanged[i]);
            _unchanged.RemoveAt(i);
        }
    }
}
