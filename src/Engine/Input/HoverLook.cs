namespace KivoChess.Engine;

/// <summary>
/// Shades a button a little while the mouse pointer is over it. A light surface becomes darker and a dark one lighter.
/// A button without a surface has only text and icons, which become paler.
/// </summary>
internal sealed class HoverLook
{
    /// <summary>A surface that is brighter than this counts as light.</summary>
    private const float LightBrightness = 0.45f;

    private static readonly Color _darker = new(0.91f, 0.945f, 0.985f);
    private static readonly Color _lighter = new(1.3f, 1.3f, 1.3f);
    private static readonly Color _paler = new(1, 1, 1, 0.65f);

    private readonly List<Visual> _shaded = [];

    /// <param name="target">
    /// Visual that shows the button's states. It has the tint <paramref name="tint"/> in the normal state.
    /// </param>
    public void Show(Node face, Visual? target, Color tint, float seconds)
    {
        Hide(target, seconds);
        if (SurfaceOf(face) is { } surface)
            Shade(surface, IsLight(surface.Color) ? _darker : _lighter);
        else
        {
            Shade(face.Get<Visual>(), _paler);
            foreach (var child in face.Children)
                Shade(child.Get<Visual>(), _paler);
        }

        void Shade(Visual? visual, Color shade)
        {
            if (visual is not { On: true, Color.A: > 0 })
                return;
            visual.CrossFadeTint(visual == target ? tint * shade : shade, seconds);
            _shaded.Add(visual);
        }
    }

    /// <summary>
    /// Removes the shade. Leaves the tint of <paramref name="target"/> alone, because the button sets it itself.
    /// </summary>
    public void Hide(Visual? target, float seconds)
    {
        foreach (var visual in _shaded)
            if (visual.Alive && visual != target)
                visual.CrossFadeTint(Color.White, seconds);
        _shaded.Clear();
    }

    private static bool IsLight(Color color) => 0.3f * color.R + 0.6f * color.G + 0.1f * color.B > LightBrightness;

    /// <summary>Returns the first image that is only a coloured area, in this node or below it, or null.</summary>
    private static Image? SurfaceOf(Node face)
    {
        if (face.Get<Image>() is { On: true, Color.A: > 0, Picture: null, Kind: ImageKind.Plain, Line: 0 } image)
            return image;
        foreach (var child in face.Children)
            if (SurfaceOf(child) is { } below)
                return below;
        return null;
    }
}
