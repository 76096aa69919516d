/*
 * Checks that visuals on a stage are sorted among themselves, then take their place on the sheet
 * as one, and fade with the stage's group.
 */
namespace KivoChess.Engine.Tests.Drawing;

public sealed class StageTests : IDisposable
{
    private static readonly Color _first = Color.Parse("FF0000");
    private static readonly Color _second = Color.Parse("00FF00");
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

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
        // The later white image covers even the visual of order 9.
        Assert.Equal(Color.White, _sheet[20, 25]);
        group.Opacity = 0.5f;
        _sheet.Draw();
        // Only red lies here, so half opacity over black gives about 0.5.
        Assert.InRange(_sheet[50, 75].R, 0.45f, 0.55f);
    }
}
