namespace KivoChess.Engine;

public enum ImageKind
{
    /// <summary>The whole picture or shape.</summary>
    Plain,
    /// <summary>The picture's borders keep their width; see <see cref="Image.Border"/>.</summary>
    Sliced,
    /// <summary>A part of a turn around the middle; see <see cref="Image.Fill"/>.</summary>
    Ring,
    /// <summary>A part of the length, from one edge.</summary>
    Bar,
}

/// <summary>Fills its box with a picture, or without one with a plain shape: rectangle, card, pill, disc, outline, ring.</summary>
[PackSafe]
public sealed class Image : Visual
{
    [Authored] public Picture? Picture { get; set => Set(ref field, value); }
    [Authored] public ImageKind Kind { get; set => Set(ref field, value); }

    /// <summary>Rounds the corners, also of a picture. More than fits makes a pill.</summary>
    [Authored] public float Radius { get; set => Set(ref field, value); }
    [Authored] public Corners Rounded { get; set => Set(ref field, value); } = Corners.All;

    /// <summary>Above 0, only an outline of this width is drawn, inside the box.</summary>
    [Authored] public float Line { get; set => Set(ref field, value); }

    /// <summary>For sliced pictures: the borders that do not stretch, in the picture's units, and how large one such unit is drawn.</summary>
    [Authored] public Insets Border { get; set => Set(ref field, value); }
    [Authored] public float BorderScale { get; set => Set(ref field, value); } = 1;

    /// <summary>How much of a ring or bar shows, 0 to 1.</summary>
    [Authored] public float Fill { get; set => Set(ref field, value); } = 1;

    /// <summary>Where it begins; if not said, rings begin at the top and bars at the left.</summary>
    [Authored] public Edge? Origin { get; set => Set(ref field, value); }
    [Authored] public bool Clockwise { get; set => Set(ref field, value); } = true;

    /// <summary>Fits the picture into the box instead of stretching it.</summary>
    [Authored] public bool KeepAspect { get; set => Set(ref field, value); }

    /// <summary>A plain card: nothing of what lies below its box can be seen.</summary>
    internal bool IsOpaqueCard => On && Picture is null && Kind == ImageKind.Plain && Line <= 0 && (Color * Tint).A >= 1 && Node.Get<Gradient>() is null or { Enabled: false } or { IsSolid: true };

    /// <summary>Gives the box the picture's own size.</summary>
    public void FitToPicture()
    {
        if (Picture.OrNull() is not { } picture) return;
        Box.SetSize(Axis.Horizontal, picture.Size.X);
        Box.SetSize(Axis.Vertical, picture.Size.Y);
    }

    protected internal override Rect? Reach => Area;

    protected override void Draw(in Pen pen)
    {
        if (Color.A <= 0) return;
        var gradient = Node.Get<Gradient>();
        if (gradient is not { Enabled: true }) DrawContent(pen);
        else if (Picture is null && Line <= 0 && gradient.Shift == 0 && Kind is ImageKind.Plain or ImageKind.Sliced) gradient.Fill(pen, pen.Snap(Box.Rect), Color, Radius, Rounded);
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
        if (Picture is null) DrawShape(pen, Box.Rect);
        else if (Radius > 0)
        {
            // Snapped first: the picture must reach the edges of its clip.
            var rect = pen.Snap(Box.Rect);
            pen.Canvas.Save();
            pen.ClipTo(rect, Radius);
            DrawPicture(pen, rect);
            pen.Canvas.Restore();
        }
        else DrawPicture(pen, Box.Rect);
    }

    private void DrawShape(in Pen pen, Rect rect)
    {
        if (Kind == ImageKind.Ring)
        {
            if (Fill > 0) pen.Arc(rect, Line, Color, StartAngle, Clockwise ? -Fill : Fill);
            return;
        }
        if (Kind == ImageKind.Bar) rect = FilledPart(rect);
        if (rect.Width <= 0 || rect.Height <= 0) return;
        if (Line > 0) pen.Frame(rect, Line, Color, Radius, Rounded);
        else pen.Fill(rect, Color, Radius, Rounded);
    }

    private void DrawPicture(in Pen pen, Rect rect)
    {
        if (Kind == ImageKind.Sliced) { pen.DrawSliced(Picture, rect, Border, BorderScale, Color); return; }
        if (KeepAspect && Picture.IsAlive())
        {
            var size = Picture.Size * MathF.Min(rect.Width / Picture.Size.X, rect.Height / Picture.Size.Y);
            rect = new(rect.Center.X - size.X / 2, rect.Center.Y - size.Y / 2, size.X, size.Y);
        }
        if (Kind == ImageKind.Plain || Fill >= 1) { pen.Draw(Picture, rect, Color); return; }
        if (Fill <= 0) return;
        pen.Canvas.Save();
        if (Kind == ImageKind.Bar) pen.ClipTo(FilledPart(rect), 0);
        else pen.ClipToWedge(rect, StartAngle, Clockwise ? -Fill : Fill);
        pen.Draw(Picture, rect, Color);
        pen.Canvas.Restore();
    }

    private float StartAngle => Origin switch { Edge.Right => 0, Edge.Left => 180, Edge.Bottom => 270, _ => 90 };

    private Rect FilledPart(Rect rect)
    {
        var part = Math.Clamp(Fill, 0, 1);
        return Origin switch
        {
            Edge.Right => rect with { X = rect.Right - rect.Width * part, Width = rect.Width * part },
            Edge.Top => rect with { Y = rect.Top - rect.Height * part, Height = rect.Height * part },
            Edge.Bottom => rect with { Height = rect.Height * part },
            _ => rect with { Width = rect.Width * part },
        };
    }
}
