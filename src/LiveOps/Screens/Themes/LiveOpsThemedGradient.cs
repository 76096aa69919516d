/*
 * Colours a component from the current theme, once when it is created and again after each theme
 * change. The base class handles these moments and looks up the two colours, while a subclass
 * draws them in Apply. The banner does so with a gradient or, if a state in the theme is true,
 * with a single colour.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Base class of components that show the event's two colours.</summary>
public abstract class LiveOpsThemedGradientBase : Component
{
    [Authored]
    protected string _gradientKeyTop = nameof(DefinedColor.lo_in_gradient_top);

    [Authored]
    protected string _gradientKeyBottom = nameof(DefinedColor.lo_in_gradient_bottom);

    protected virtual void OnStartUp() => Apply();

    protected virtual void OnThemeChanged() => Apply();

    protected abstract void Apply();

    protected virtual void OnTearDown() { }

    /// <summary>Returns false if the theme does not have both colours.</summary>
    protected virtual bool GetColors(out Color top, out Color bottom)
    {
        bottom = Color.Clear;
        if (
            ThemeManager.GetColorStatic(_gradientKeyTop, out top)
            && ThemeManager.GetColorStatic(_gradientKeyBottom, out bottom)
        )
            return true;
        // Clears both, so that a top colour that was found is not returned without its bottom
        // colour.
        top = Color.Clear;
        bottom = Color.Clear;
        return false;
    }

    protected override void OnCreated()
    {
        OnStartUp();
        ThemeManager.OnThemeChanged += OnThemeChanged;
    }

    protected override void OnDestroyed()
    {
        // The event belongs to the static ThemeManager, which would otherwise keep the destroyed
        // component and go on calling it.
        ThemeManager.OnThemeChanged -= OnThemeChanged;
        OnTearDown();
    }
}

/// <summary>
/// Background of a banner: a gradient of the event's two colours, or a single colour if the event says so.
/// </summary>
[PackSafe]
public sealed class LiveOpsBannerGradient : LiveOpsThemedGradientBase
{
    /// <summary>
    /// By default one key serves two lookups: the state says whether to use a solid colour, the
    /// colour says which one.
    /// </summary>
    private const string DefaultSolidColorKey = "lo_in_banner_solid_color";

    [Authored]
    private Image _image = null!;

    [Authored]
    private UIGradient _gradient = null!;

    [Authored]
    private string _solidColorStateKey = DefaultSolidColorKey;

    [Authored]
    private string _solidColorKey = DefaultSolidColorKey;

    protected override void Apply()
    {
        var isSolid = ThemeManager.GetStateStatic(_solidColorStateKey, out var state) && state;
        _gradient.Enabled = !isSolid;
        if (isSolid)
        {
            // If the colour is missing, the image keeps the one it has.
            if (ThemeManager.GetColorStatic(_solidColorKey, out var color))
                _image.Color = color;
            return;
        }
        // Removes a solid colour left by an earlier theme, which would otherwise stay on the
        // image. If either gradient colour is missing, the gradient keeps its previous two.
        _image.Color = Color.White;
        if (GetColors(out var top, out var bottom))
        {
            _gradient.Color1 = top;
            _gradient.Color2 = bottom;
        }
    }
}
