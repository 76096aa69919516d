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
        Add(_first, order1, depth1);
        Add(_second, order2, depth2);
        _sheet.Draw();
        Assert.Equal(firstOnTop ? _first : _second, _sheet[50, 50]);

        void Add(Color color, string? order, float depth)
        {
            var image = _sheet.Fill(color);
            image.Node.Position = new(0, 0, depth);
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
        canvas.Order = new(DrawLayer.UI, 1);
        _sheet.Draw();
        Assert.Equal(_first, _sheet[50, 50]);

        inside.Order = new(-1);
        _sheet.Draw();
        Assert.Equal(_second, _sheet[50, 50]);

        inside.Order = null;
        canvas.Enabled = false;
        _sheet.Draw();
        Assert.Equal(_second, _sheet[50, 50]);
        Assert.True(inside.On);
    }

    [Fact]
    public void A_shadow_is_drawn_below_its_image_whatever_their_order_in_the_template()
    {
        var card = _sheet.Fill(Color.White, 20, 20, 60, 60);
        var shadow = card.Node.Add<Shadow>();
        shadow.Color = Color.Parse("FF0000");
        shadow.Blur = 10;
        _sheet.Draw();
        Assert.Equal(Color.White, _sheet[50, 50]);
        Assert.Equal(Color.White, _sheet[20, 20]);
        Assert.InRange(_sheet[18, 50].R, 0.2f, 0.5f);
        Assert.Equal(Color.Black, _sheet[2, 50]);
    }

    [Fact]
    public void Visuals_on_a_stage_are_sorted_there_and_drawn_like_a_single_one()
    {
        var stage = _sheet.Box(0, 0, 100, 100);
        stage.Add<Stage>();
        var group = stage.Add<Group>();
        _sheet.Fill(_first, 0, 0, 60, 100, stage).Order = new(DrawLayer.UI, 9);
        _sheet.Fill(_second, 0, 0, 40, 100, stage).Order = new(-5);
        _sheet.Fill(Color.White, 0, 0, 100, 50);
        _sheet.Draw();
        Assert.Equal(_first, _sheet[20, 75]);
        Assert.Equal(Color.White, _sheet[20, 25]);
        group.Opacity = 0.5f;
        _sheet.Draw();
        Assert.InRange(_sheet[50, 75].R, 0.45f, 0.55f);
    }
}
