/*
 * Checks that LerpParams follows the straight line through its two reference points.
 */
namespace KivoChess.Ui.Tests.Widgets;

public sealed class ParticleSystemScaleSetterTests
{
    [Fact]
    public void Effect_values_are_interpolated_between_two_camera_sizes()
    {
        LerpParams line = new()
        {
            ReferenceCameraSizeA = 1,
            ReferenceValueA = 2,
            ReferenceCameraSizeB = 3,
            ReferenceValueB = 6,
        };
        // The line rises by 2 per unit, and size 4, beyond the second point, gives 8 instead of
        // stopping at 6.
        Assert.Equal([2, 4, 6, 8], new float[] { 1, 2, 3, 4 }.Select(line.ValueAt));
    }
}
