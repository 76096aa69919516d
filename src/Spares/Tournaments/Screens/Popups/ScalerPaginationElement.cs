using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Shrinks a part of a popup's page on phones that are too narrow for it.</summary>
public sealed class ScalerPaginationElement : Component
{
    [Authored]
    private float _preferredWidth = 328;

    /// <summary>Free space at the left.</summary>
    [Authored]
    private int _offsetX = 20;

    /// <summary>Free space at the right.</summary>
    [Authored]
    private int _offsetY = 20;

    /// <summary>Whether the height changes with the width, so that a square stays one.</summary>
    [Authored]
    private bool _isProportional;

    protected override void OnStarted()
    {
        var screen = Node.GetAbove<Canvas>()!.Root.Box.Size.X;
        if (ScreenUtils.IsTablet || screen >= _preferredWidth)
            return;
        var width = screen - _offsetX - _offsetY;
        Box.SetSize(Axis.Horizontal, width);
        if (_isProportional)
            Box.SetSize(Axis.Vertical, width);
    }
}
