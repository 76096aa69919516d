/*
 * Fits a button to the width of its title and checks what happens when the title needs more room
 * than allowed.
 */
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class ExtendedKivoButtonTests
{
    [Fact]
    public void A_button_grows_with_its_title_up_to_a_limit()
    {
        using var run = TestRun.Start(static _ => { });
        var box = new Box("Button", run.World.Root);
        box.Add<Button>();
        var title = new Box("Title", box).Add<Label>();
        // Without wrapping, the preferred width is that of the whole title on one line.
        title.Wrap = false;
        var button = box.Add<ExtendedKivoButton>();
        button.SetTitle("Yes, by all means");
        button.SetWidthByText(20);
        var whole = box.Size.X;
        Assert.Equal(title.PreferredWidth + 20, whole, 0.01);
        // The limit is 30 less than needed, so the button stops there and the title has to shrink
        // by itself.
        button.SetWidthByText(20, maximum: whole - 30);
        Assert.Equal((whole - 30, true), (box.Size.X, title.AutoSize));
        // The short title fits below the limit, so the button gets narrower and the automatic size
        // must be switched off again.
        button.SetTitle("Yes");
        button.SetWidthByText(20, maximum: whole - 30);
        Assert.True(box.Size.X < whole / 2 && !title.AutoSize);
    }
}
