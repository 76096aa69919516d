using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Keeps the height of a box on the screen the same, even if the canvas is scaled. The height is calculated only once,
/// at the start.
/// </summary>
public sealed class UiElementsResolutionDependedObject : Component
{
    protected override void OnStarted() =>
        Box.SetSize(Axis.Vertical, Box.Size.Y / ScreenUtils.GetScaleForExpandMode(Node.GetAbove<Canvas>()!.Root));
}

/// <summary>
/// Keeps the height that a box requests from its layout group the same on the screen, even if the canvas is scaled.
/// </summary>
public sealed class UiElementsResolutionDependedLayoutElement : Component
{
    [Authored]
    private SizeHint? _layoutElement;

    protected override void OnStarted()
    {
        var (hint, scale) = (
            _layoutElement ?? Node.Get<SizeHint>()!,
            ScreenUtils.GetScaleForExpandMode(Node.GetAbove<Canvas>()!.Root)
        );
        if (hint.MinHeight > 0)
            hint.MinHeight /= scale;
        if (hint.PreferredHeight > 0)
            hint.PreferredHeight /= scale;
    }
}
