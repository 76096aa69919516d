/*
 * Checks how the opacities of nested groups combine, by drawing a white image on black, where the
 * red channel equals the opacity.
 */
namespace KivoChess.Engine.Tests.Drawing;

public sealed class GroupTests : IDisposable
{
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Fact]
    public void The_opacities_of_nested_groups_are_multiplied_and_limited_to_1()
    {
        var window = _sheet.Box(0, 0, 100, 100);
        var (outer, inner) = (window.Add<Group>(), _sheet.Box(0, 0, 100, 100, window).Add<Group>());
        _sheet.Fill(Color.White, parent: inner.Node);
        outer.Opacity = 1.4f;
        inner.Opacity = 0.5f;
        // The outer value is limited before multiplying: 1 × 0.5 = 0.5, not 1.4 × 0.5 = 0.7.
        Assert.Equal(0.5f, Shown(), 0.01f);
        outer.Opacity = 0.5f;
        Assert.Equal(0.25f, Shown(), 0.01f);
        // A group that stands alone leaves out the outer 0.5.
        inner.Alone = true;
        Assert.Equal(0.5f, Shown(), 0.01f);
        outer.Opacity = -0.2f;
        inner.Alone = false;
        Assert.Equal(0, Shown());

        float Shown()
        {
            _sheet.Draw();
            return _sheet[50, 50].R;
        }
    }
}
