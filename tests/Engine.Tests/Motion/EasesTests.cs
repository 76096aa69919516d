/*
 * Checks the easing curves that Eases.TryParse returns for a name or for four numbers, and the
 * texts it must refuse. Each accepted curve is sampled at five points and compared within the
 * tolerance of Near. The ends must be 0 and 1, but values in between may leave that range, as
 * outBack and inOutBack do.
 */
namespace KivoChess.Engine.Tests.Motion;

public sealed class EasesTests
{
    [Theory]
    [InlineData("linear", 0.25f, 0.5f, 0.75f)]
    [InlineData("inQuad", 0.0625f, 0.25f, 0.5625f)]
    [InlineData("outQuad", 0.4375f, 0.75f, 0.9375f)]
    [InlineData("inOutQuad", 0.125f, 0.5f, 0.875f)]
    [InlineData("outCubic", 0.578125f, 0.875f, 0.984375f)]
    [InlineData("inOutCubic", 0.0625f, 0.5f, 0.9375f)]
    [InlineData("outQuart", 0.68359f, 0.9375f, 0.99609f)]
    [InlineData("inOutQuart", 0.03125f, 0.5f, 0.96875f)]
    [InlineData("inSine", 0.07612f, 0.29289f, 0.61732f)]
    [InlineData("outSine", 0.38268f, 0.70711f, 0.92388f)]
    [InlineData("inOutSine", 0.14645f, 0.5f, 0.85355f)]
    [InlineData("inOutCirc", 0.06699f, 0.5f, 0.93301f)]
    [InlineData("outBack", 0.81741f, 1.08770f, 1.06413f)]
    [InlineData("inOutBack", -0.09968f, 0.5f, 1.09968f)]
    [InlineData("0.25, 0.1, 0.25, 1", 0.4085f, 0.8024f, 0.9605f)]
    [InlineData("0.42 0 0.58 1", 0.12916f, 0.5f, 0.87084f)]
    [InlineData("0 0 1 1", 0.25f, 0.5f, 0.75f)]
    [InlineData("1 0 0 1", 0.02972f, 0.5f, 0.97028f)]
    public void Eases_have_the_right_values_from_0_to_1(string name, float quarter, float half, float threeQuarters)
    {
        Assert.True(Eases.TryParse(name, out var ease));
        // The rows hold only the three inner values; 0 and 1 are added here for each curve. For
        // inQuad the quarter point is 0.25 * 0.25 = 0.0625.
        Assert.Equal(
            [0, quarter, half, threeQuarters, 1],
            new[] { 0, 0.25f, 0.5f, 0.75f, 1 }.Select(part => ease(part)),
            Near
        );
    }

    [Theory]
    [InlineData("outQuadd")]
    [InlineData("0.1 0.2 0.3")]
    [InlineData("0.1 0.2 0.3 0.4 0.5")]
    [InlineData("")]
    public void Unknown_eases_are_refused(string text) => Assert.False(Eases.TryParse(text, out _));

    /// <summary>
    /// The expected values are rounded to four or five decimals, so an exact comparison would fail.
    /// </summary>
    private static bool Near(float a, float b) => MathF.Abs(a - b) < 2e-4f;
}
