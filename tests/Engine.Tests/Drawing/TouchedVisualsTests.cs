/*
 * Checks which visuals a touch reaches, from front to back, among clips, groups, mirrored and
 * inactive nodes. Touchable builds the visuals, and Under joins the names found at a point into
 * one string to compare.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Drawing;

public sealed class TouchedVisualsTests : IDisposable
{
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Fact]
    public void Touches_reach_the_frontmost_visual_that_takes_them()
    {
        Touchable("board", order: 0).Color = Color.Clear; // invisible visuals can be touched too
        var page = _sheet.Box(0, 0, 60, 100);
        page.Add<Clip>().Radius = 30;
        Touchable("row", page);
        Touchable("top", order: 5).Node.Scale = new(-1, 1); // mirrored, so that it extends to the left
        var group = _sheet.Box(0, 0, 100, 100);
        group.Add<Group>().Opacity = 0;
        Touchable("faded", group);
        // Lies over the whole sheet but does not take touches, so its name must not turn up below.
        _sheet.Fill(Color.White).Node.Name = "only to be seen";
        var popup = _sheet.Box(0, 0, 100, 100, group);
        // Frees the popup from the opacity 0 of the group around it, which keeps "faded" from
        // being touched.
        popup.Add<Group>().Alone = true;
        Touchable("popup", popup, 30).Order = new(1);

        Assert.Equal("popup row board", Under(20, 50));
        Assert.Equal("row board", Under(40, 50));
        Assert.Equal("popup board", Under(2, 2)); // outside the rounded corner of the page
        // The row is 100 wide, but the page's clip ends at 60.
        Assert.Equal("board", Under(70, 50));
        Assert.Equal("top", Under(-20, 50));
        Assert.Equal("", Under(101, 50));

        group.GetBelow<Group>()!.Opacity = 1;
        page.Active = false;
        Assert.Equal("popup faded board", Under(20, 50));
        // Touches now pass through the popup to what is behind it.
        popup.Get<Group>()!.TakesTouches = false;
        Assert.Equal("faded board", Under(20, 50));
    }

    private Image Touchable(string name, Node? parent = null, float width = 100, int? order = null)
    {
        var image = _sheet.Fill(Color.White, 0, 0, width, 100, parent);
        image.Node.Name = name;
        image.TakesTouches = true;
        if (order is { } said)
            image.Order = new(said);
        return image;
    }

    private string Under(float x, float y)
    {
        List<string> names = [];
        // Keeps the order of FindTouched; where nothing is touched, the result is empty.
        foreach (var visual in _sheet.World.Renderer.FindTouched(new Vector2(x, y)))
            names.Add(visual.Node.Name);
        return string.Join(' ', names);
    }
}
