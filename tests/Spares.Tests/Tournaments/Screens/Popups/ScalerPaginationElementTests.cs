/*
 * Checks the size of a card of 400 by 200 whose preferred width is 1000. The tablet leaves the
 * size as it is, while on the phone both sides become 335.
 */
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Tournaments;

namespace KivoChess.Spares.Tests;

public sealed class ScalerPaginationElementTests
{
    [Theory]
    [InlineData("phone", 335, 335)]
    [InlineData("tablet", 400, 200)]
    public void A_page_shrinks_on_a_narrow_phone(string device, float width, float height)
    {
        using var run = TestRun.Start(
            static world =>
            {
                var screen = new Box("Screen", world.Root);
                screen.Add<Canvas>();
                // The card stays inactive until the fields of the scaler are set, so that the
                // scaler starts with its final values.
                var card = new Box("Card", screen) { Active = false, ExtraSize = new(400, 200) };
                var scaler = card.Add<ScalerPaginationElement>();
                Fields.Set(scaler, "preferredWidth", 1000f);
                Fields.Set(scaler, "isProportional", true);
                card.Active = true;
            },
            DeviceProfile.Named(device)
        );
        run.Frames(1);
        Assert.Equal(new Vector2(width, height), run.Find<Box>("Screen/Card").Size);
    }
}
