using System.Text.RegularExpressions;
using SkiaSharp;
using Svg.Skia;

/// <summary>Reads SVG drawings.</summary>
internal static class Drawing
{
    /// <exception cref="InvalidDataException">
    /// The drawing has a mistake, which the message explains to its author.
    /// </exception>
    public static SKPicture Read(string drawing)
    {
        // Checked here because the drawing library ignores missing references. The mistake would only be noticed on the
        // screen.
        foreach (Match use in Regex.Matches(drawing, @"(?:url\(|href=[""'])#([^)""']+)"))
            if (!Regex.IsMatch(drawing, $@"\bid=[""']{Regex.Escape(use.Groups[1].Value)}[""']"))
                throw new InvalidDataException($"the drawing refers to a missing id '{use.Groups[1].Value}'");

        var picture = new SKSvg().FromSvg(drawing);
        return picture is null || picture.CullRect.IsEmpty
            ? throw new InvalidDataException("the drawing has no size")
            : picture;
    }
}
