namespace KivoChess.Engine;

public enum ImageKind
{
    /// <summary>Shows the whole picture or shape.</summary>
    Plain,

    /// <summary>Stretches only the middle of the picture; see <see cref="Image.Border"/>.</summary>
    Sliced,

    /// <summary>Shows a sector around the middle; see <see cref="Image.Fill"/>.</summary>
    Ring,

    /// <summary>Shows a part of the length, starting from one edge.</summary>
    Bar,
}

/// <summary>
/// Fills its box with a picture. Without one, draws a plain shape: rectangle, card, pill, disc, outline or ring.
/// </summary>
[PackSafe]
public sealed class Image : Visual
{
    [Authored]
    public Picture? Picture
    {
        get;
        set => Set(ref field, value);
    }

    [Authored]
    public ImageKind Kind
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Radius of the corners, also of a picture's. A value that is too large makes a pill.</summary>
    [Authored]
    public float Radius
    {
        get;
        set => Set(ref field, value);
    }

    [Authored]
    public Corners Rounded
    {
        get;
        set => Set(ref field, value);
    } = Corners.All;

    /// <summary>Width of an outline inside the box. 0 fills the whole shape.</summary>
    [Authored]
    public float Line
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Borders of a sliced picture that are not stretched, in the picture's units.</summary>
    [Authored]
    public Insets Border
    {
        get;
        set => Set(ref field, value);
    }

    [Authored]
    public float BorderScale
    {
        get;
        set => Set(ref field, value);
    } = 1;

    /// <summary>Visible part of a ring or bar, from 0 to 1.</summary>
    [Authored]
    public float Fill
    {
        get;
        set => Set(ref field, value);
    } = 1;

    /// <summary>Edge where a ring or bar starts. By default the top for rings and the left for bars.</summary>
    [Authored]
    public Edge? FillOrigin
    {
        get;
        set => Set(ref field, value);
    }

    [Authored]
    public bool Clockwise
    {
        get;
        set => Set(ref field, value);
    } = true;

    /// <summary>Whether to fit the picture into the box instead of stretching it.</summary>
    [Authored]
    public bool KeepAspect
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>
    /// Colour that is visible through a translucent picture. If null, what is behind the picture is visible.
    /// </summary>
    public Color? Backing
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the image is an opaque shape that hides everything behind its box.</summary>
    internal bool IsOpaqueCard =>
        On
        && Picture is null
        && Kind == ImageKind.Plain
        && Line <= 0
        && (Color * Tint).A >= 1
        && Node.Get<Gradient>() is null or { Enabled: false } or { IsOpaque: true };

    /// <summary>Sets the size of the box to that of the picture.</summary>
    public void FitToPicture()
    {
        if (Picture.AliveOrNull() is not { } picture)
            return;
        Box.SetSize(Axis.Horizontal, picture.Size.X);
        Box.SetSize(Axis.Vertical, picture.Size.Y);
    }

    protected internal override Rect? DrawnBounds => Area;

    protected override void Draw(in Pen pen)
    {
        if (Color.A <= 0)
            return;
        var gradient = Node.Get<Gradient>();
        if (gradient is not { Enabled: true })
            DrawContent(pen);
        else if (Picture is null && Line <= 0 && gradient.Shift == 0 && Kind is ImageKind.Plain or ImageKind.Sliced)
            gradient.Fill(pen, pen.Snap(Box.Rect), Color, Radius, Rounded);
        else
        {
            pen.Canvas.SaveLayer(Pen.ToSkia(Box.Rect), null);
            DrawContent(pen);
            gradient.Multiply(pen, Box.Rect);
            pen.Canvas.Restore();
        }
    }

    private void DrawContent(in Pen pen)
    {
        if (Picture is null)
            DrawShape(pen, Box.Rect);
        else if (Radius > 0)
        {
            // The rectangle is snapped to whole pixels first, so that the picture reaches the edges of its clip.
            var rect = pen.Snap(Box.Rect);
            pen.Canvas.Save();
            pen.ClipTo(rect, Radius);
            DrawPicture(pen, rect);
            pen.Canvas.Restore();
        }
        else
            DrawPicture(pen, Box.Rect);
    }

    private void DrawShape(in Pen pen, Rect rect)
    {
        if (Kind == ImageKind.Ring)
        {
            if (Fill > 0)
                pen.Arc(rect, Line, Color, StartAngle, Clockwise ? -Fill : Fill);
            return;
        }
        if (Kind == ImageKind.Bar)
            rect = FilledPart(rect);
        if (rect.Width <= 0 || rect.Height <= 0)
            return;
        if (Line > 0)
            pen.Frame(rect, Line, Color, Radius, Rounded);
        else
            pen.Fill(rect, Color, Radius, Rounded);
    }

    private void DrawPicture(in Pen pen, Rect rect)
    {
        if (Kind == ImageKind.Sliced)
        {
            pen.DrawSliced(Picture, rect, Border, BorderScale, Color);
            return;
        }
        if (KeepAspect && Picture.IsAlive())
        {
            var size = Picture.Size * MathF.Min(rect.Width / Picture.Size.X, rect.Height / Picture.Size.Y);
            rect = new(rect.Center.X - size.X / 2, rect.Center.Y - size.Y / 2, size.X, size.Y);
        }
        if (Kind == ImageKind.Plain || Fill >= 1)
        {
            pen.Draw(Picture, rect, Color, Backing);
            return;
        }
        if (Fill <= 0)
            return;
        pen.Canvas.Save();
        if (Kind == ImageKind.Bar)
            pen.ClipTo(FilledPart(rect), 0);
        else
            pen.ClipToWedge(rect, StartAngle, Clockwise ? -Fill : Fill);
        pen.Draw(Picture, rect, Color);
        pen.Canvas.Restore();
    }

    private float StartAngle =>
        FillOrigin switch
        {
            Edge.Right => 0,
            Edge.Left => 180,
            Edge.Bottom => 270,
            _ => 90,
        };

    private Rect FilledPart(Rect rect)
    {
        var part = Math.Clamp(Fill, 0, 1);
        return FillOrigin switch
        {
            Edge.Right => rect with { X = rect.Right - rect.Width * part, Width = rect.Width * part },
            Edge.Top => rect with { Y = rect.Top - rect.Height * part, Height = rect.Height * part },
            Edge.Bottom => rect with { Height = rect.Height * part },
            _ => rect with { Width = rect.Width * part },
        };
    }
}
