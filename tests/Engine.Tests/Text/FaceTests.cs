/*
 * Checks that a damaged or missing font costs one log line or an InvalidDataException, and that a
 * label can still be measured and drawn. One test goes from loading by name, through lists of
 * faces with a bad one in front, to building faces from broken bytes.
 */
using KivoChess.Engine.Tests.Drawing;

namespace KivoChess.Engine.Tests.Text;

public sealed class FaceTests : IDisposable
{
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Fact]
    public void A_damaged_font_is_logged_once_and_the_next_one_is_used()
    {
        var log = new List<string>();
        _sheet.World.Log.Written += line => log.Add(line.Text);
        var bold = _sheet.World.Assets.Load<Face>("fonts/Inter-Bold");
        var missing = _sheet.World.Assets.Load<Face>("fonts/Inter-Ultra");
        // Skip(1) lets one line pass and shows any further ones on failure. Single below then
        // demands that there is exactly one.
        Assert.Empty(log.Skip(1));
        Assert.Contains("fonts/Inter-Ultra", Assert.Single(log), StringComparison.Ordinal);

        var label = _sheet.Box(0, 0, 100, 100).Add<Label>();
        label.Text = "Checkmate";
        label.Size = 20;
        label.Font = new() { Faces = [bold] };
        var width = label.PreferredWidth;
        // The unusable face stands first, so an equal width means that the bold one was measured.
        label.Font = new() { Faces = [missing, bold] };
        Assert.Equal(width, label.PreferredWidth);
        label.Font = new() { Faces = [missing] };
        _sheet.Draw();
        Assert.True(label.PreferredWidth > 0);

        var file = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "assets/fonts/Inter-Bold.ttf"));
        Assert.Throws<InvalidDataException>(() => new Face("not a font"u8.ToArray()));
        Assert.Throws<InvalidDataException>(() => new Face(file[..1000]));
        Assert.Throws<InvalidDataException>(() => new Face([]));
        // Half clears the array in place, so the 1000-byte check has to come before it.
        if (Half(file) is not { } half)
            return;
        label.Font = new() { Faces = [half, bold] };
        _sheet.Draw();
        Assert.True(label.PreferredWidth > 0);
    }

    /// <summary>
    /// Returns a font whose file is damaged in its second half. Returns null on systems that refuse such a font.
    /// </summary>
    private static Face? Half(byte[] file)
    {
        Array.Clear(file, file.Length / 2, file.Length / 2);
        try
        {
            return new(file);
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }
}
