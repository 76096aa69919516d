using System.Text.RegularExpressions;
using SkiaSharp;
using Svg.Skia;

/// <summary>Vector art as the builders read it.</summary>
internal static class Drawing
{
    /// <exception cref="InvalidDataException">The message is for whoever drew it.</exception>
    public static SKPicture Read(string drawing)
    {
        // The drawing library skips what it cannot find, and the piece would merely look odd.
        foreach (Match use in Regex.Matches(drawing, @"(?:url\(|href=[""'])#([^)""']+)"))
            if (!Regex.IsMatch(drawing, $@"\bid=[""']{Regex.Escape(use.Groups[1].Value)}[""']"))
                throw new InvalidDataException($"nothing here has the id '{use.Groups[1].Value}'");

        var picture = new SKSvg().FromSvg(drawing);
        return picture is null || picture.CullRect.IsEmpty ? throw new InvalidDataException("this is no drawing with a size") : picture;
    }
}
