/*
 * Destroys the picture of an image and checks that the image lets go of it and that the picture
 * itself is no longer alive.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class ImageExtTests : WorldTest
{
    [Fact]
    public void An_image_is_empty_after_its_picture_was_destroyed()
    {
        var picture = Picture.Missing("made at run time");
        var image = new Box("image").Add<Image>();
        image.Picture = picture;
        image.DestroySprite();
        // The second call finds no picture left and the next one no image at all; neither may
        // throw.
        image.DestroySprite();
        ((Image?)null).DestroySprite();
        Assert.Null(image.Picture);
        Assert.False(picture.Alive);
    }
}
