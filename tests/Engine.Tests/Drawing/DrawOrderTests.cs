/*
 * Checks which of two overlapping images is on top, by reading the middle pixel that both cover.
 * Layer, order, depth and position in the tree decide, in this sequence. A canvas supplies the
 * order for images that have none of their own.
 */
namespace KivoChess.Engine.Tests.Drawing;

public sealed class DrawOrderTests : IDisposable
{
    private static readonly Color _first = Color.Parse("FF0000");
    private static readonly Color _second = Color.Parse("00FF00");
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Theory]
    [InlineData(null, 0f, null, 0f, false)] // all values are equal, so the later one in the tree is on top
    [InlineData("0", 0f, null, 0f, false)] // an explicit default value changes nothing
    [InlineData("1", 0f, "0", -9f, true)] // the order counts before the depth
    [InlineData("-1", 0f, "0", 0f, false)]
    [InlineData("3", -0.5f, "3", 0f, true)] // a smaller depth is nearer
    [InlineData("UI -5", 9f, "100", -9f, true)] // the layer counts before the order
    [InlineData("UI", 0f, "UI 1", 0f, false)]
    public void Visuals_are_sorted_by_layer_order_depth_and_position_in_the_tree(
        string? order1,
        float depth1,
        string? order2,
        float depth2,
        bool firstOnTop
    )
    {
        // This image comes first in the tree, so it loses if all else is equal.
        Add(_first, order1, depth1);
        Add(_second, order2, depth2);
        _sheet.Draw();
        Assert.Equal(firstOnTop ? _first : _second, _sheet[50, 50]);

        void Add(Color color, string? order, float depth)
        {
            var image = _sheet.Fill(color);
            image.Node.Position = new(0, 0, depth);
            // Without a text, the image keeps no order of its own, which is a different state from
            // an explicit 0 but sorts the same.
            if (order is null)
                return;
            Assert.True(DrawOrder.TryParse(order, out var parsed));
            image.Order = parsed;
        }
    }

    [Fact]
    public void A_canvas_sets_the_order_of_visuals_without_their_own_and_can_hide_all()
    {
        var window = _sheet.Box(0, 0, 100, 100);
        var inside = _sheet.Fill(_first, parent: _sheet.Box(0, 0, 100, 100, window));
        _sheet.Fill(_second);
        var canvas = window.Add<Canvas>();
        canvas.FollowsCamera = false;
        // Lifts the inner image above the later one, although its own order is not set.
        canvas.Order = new(DrawLayer.UI, 1);
        _sheet.Draw();
        Assert.Equal(_first, _sheet[50, 50]);

        // An order of its own beats that of the canvas, so the image falls behind the other one,
        // which has the default of 0.
        inside.Order = new(-1);
        _sheet.Draw();
        Assert.Equal(_second, _sheet[50, 50]);

        inside.Order = null;
        canvas.Enabled = false;
        _sheet.Draw();
        Assert.Equal(_second, _sheet[50, 50]);
        // On stays true under a disabled canvas, so it does not tell whether an image is really
        // shown.
        Assert.True(inside.On);
    }
}
