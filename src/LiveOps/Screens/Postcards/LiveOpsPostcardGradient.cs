/*
 * Draws the background from the theme each time Apply runs: a boolean state chooses between the
 * picture and the pair of gradients, and the other kind is switched off.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Background of the postcard screen: either the event's two colours, or one picture.</summary>
[PackSafe]
public sealed class LiveOpsPostcardGradient : LiveOpsThemedGradientBase
{
    [Authored]
    private Image _solidBg = null!;

    [Authored]
    private UIGradient _gradientTop = null!;

    [Authored]
    private UIGradient _gradientBottom = null!;

    [Authored]
    private string _solidStateKey = "lo_in_postcard_bg_solid";

    [Authored]
    private string _solidSpriteKey = nameof(LiveOpsThemeSpritesKey.lo_postcard_bg);

    protected override void Apply()
    {
        // A state that the theme doesn't have counts as false, so the gradients are shown.
        var isSolid = ThemeManager.GetStateStatic(_solidStateKey, out var state) && state;
        _solidBg.Node.Active = isSolid;
        _gradientTop.Node.Active = !isSolid;
        _gradientBottom.Node.Active = !isSolid;
        if (isSolid)
        {
            // Without a sprite in the theme, the image keeps the picture it already has.
            if (ThemeManager.GetSpriteStatic(_solidSpriteKey, out var picture) && picture is not null)
                _solidBg.Picture = picture;
        }
        else if (GetColors(out var top, out var bottom))
        {
            // The two gradients get the same colours in opposite order.
            _gradientTop.Color1 = bottom;
            _gradientTop.Color2 = top;
            _gradientBottom.Color1 = top;
            _gradientBottom.Color2 = bottom;
        }
    }
}
