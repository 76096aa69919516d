using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Keeps the height of its box on the screen, even if the canvas is scaled. It is calculated only once, at the start.</summary>
public sealed class UiElementsResolutionDependedObject : Component
{
    protected override void OnStarted() => Box.SetSize(Axis.Vertical, Box.Size.Y / ScreenUtils.GetScaleForExpandMode(Node.GetAbove<Canvas>()!.Root));
}

/// <summary>Does the same for the height that a box requests from its layout group.</summary>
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
