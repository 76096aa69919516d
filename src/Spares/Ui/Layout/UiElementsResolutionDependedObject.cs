using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Keeps its box as high on the screen as it was drawn, whatever the canvas does to everything else. Measured once, when it starts.</summary>
public sealed class UiElementsResolutionDependedObject : Component
{
    protected override void OnStarted() => Box.SetSize(Axis.Vertical, Box.Size.Y / ScreenUtils.GetScaleForExpandMode(Node.GetAbove<Canvas>()!.Root));
}

/// <summary>The same for the height that a box asks its layout group for.</summary>
public sealed class UiElementsResolutionDependedLayoutElement : Component
{
    [Authored] private SizeHint? _layoutElement;

    protected override void OnStarted()
    {
        var (hint, scale) = (_layoutElement ?? Node.Get<SizeHint>()!, ScreenUtils.GetScaleForExpandMode(Node.GetAbove<Canvas>()!.Root));
        if (hint.MinHeight > 0) hint.MinHeight /= scale;
        if (hint.PreferredHeight > 0) hint.PreferredHeight /= scale;
    }
}
