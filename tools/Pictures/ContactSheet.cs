/*
 * Places the thumbnails from left to right in rows, each below its caption, and renders the result
 * as one PNG. Create keeps a cursor and the height of the current row, while the local function
 * Put turns a place measured from the top left into a box on the sheet.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Pictures;

/// <summary>Draws all pictures with their names in rows on one large sheet.</summary>
internal static class ContactSheet
{
    private const float Width = 4000;
    private const float Gap = 24;
    private const float CaptionHeight = 22;
    private const float MinWidth = 150;

    public static byte[] Create(IReadOnlyList<Shot> shots)
    {
        using var world = new World(new());
        var sheet = new Box("Sheet");
        var (at, rowHeight) = (new Vector2(Gap), 0f);
        foreach (var shot in shots)
        {
            var picture = Picture.FromImage(shot.Thumbnail);
            var width = Math.Max(picture.Size.X, MinWidth);
            // With pictures 1000 wide, cells start at 24, 1048 and 2072. The next would reach from
            // 3096 to 4096, so it starts a new row.
            if (at.X + width > Width)
            {
                at = new(Gap, at.Y + rowHeight + Gap);
                rowHeight = 0;
            }
            Put(at + new Vector2(0, CaptionHeight), picture.Size).Add<Image>().Picture = picture;
            var caption = Put(at, new(width, CaptionHeight)).Add<Label>();
            caption.Text = $"{shot.Template} · {shot.Device}";
            caption.Size = 13;
            caption.Color = Color.Black;
            caption.Overflow = Overflow.Dots;
            at.X += width + Gap;
            rowHeight = Math.Max(rowHeight, CaptionHeight + picture.Size.Y);
        }
        // The height is known only after the last row. Without shots it is 24 + 0 + 24 = 48.
        sheet.ExtraSize = new(Width, at.Y + rowHeight + Gap);
        using var all = world.Renderer.TakePicture(sheet, (int)sheet.Size.X, (int)sheet.Size.Y, Color.White);
        return all.ToPng();

        Box Put(Vector2 place, Vector2 size)
        {
            // Anchors and pivot are the top left corner, where y points up, so the offset negates
            // the downward y of the cursor.
            var box = new Box("", sheet) { Anchors = new(new(0, 1), new(0, 1)), Pivot = new(0, 1) };
            box.ExtraSize = size;
            box.Offset = place * new Vector2(1, -1);
            return box;
        }
    }
}
