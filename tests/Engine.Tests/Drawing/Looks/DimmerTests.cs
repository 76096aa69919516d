/*
 * Checks which pixels a dimmer darkens: black covers a white sheet except where active, enabled
 * images under HolesUnder leave it open.
 */
namespace KivoChess.Engine.Tests.Drawing;

public sealed class DimmerTests : IDisposable
{
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Fact]
    public void A_dimmer_leaves_holes_open_that_may_overlap()
    {
        _sheet.Fill(Color.White);
        var dimmer = _sheet.Box(0, 0, 100, 100).Add<Dimmer>();
        dimmer.Color = Color.Black;
        // This box covers the whole sheet but makes no hole itself.
        dimmer.HolesUnder = _sheet.Box(0, 0, 100, 100, dimmer.Node);
        _sheet.Fill(Color.Clear, 10, 10, 40, 40, dimmer.HolesUnder);
        // Radius 20 makes this a circle around (50, 50). It contains (40, 40), which the square
        // also covers and which must stay open, but not the corner at (68, 68).
        _sheet.Fill(Color.Clear, 30, 30, 40, 40, dimmer.HolesUnder).Radius = 20;
        _sheet.Fill(Color.Clear, 80, 0, 20, 20, dimmer.HolesUnder).Enabled = false;
        _sheet.Box(80, 80, 20, 20, dimmer.HolesUnder).Active = false;
        _sheet.Draw();
        foreach (
            var (x, y, hole) in new[]
            {
                (12, 12, true),
                (40, 40, true),
                (65, 50, true),
                (68, 68, false),
                (90, 90, false),
                (90, 10, false),
                (5, 50, false),
            }
        )
            Assert.Equal(hole ? Color.White : Color.Black, _sheet[x, y]);
    }
}
