using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// Makes a box as high as the part at the top of the screen that the device covers, for example with a notch.
/// </summary>
[PackSafe]
public sealed class LayoutElementTopSafeArea : Component
{
    [Authored]
    private Box _fullScreen = null!;

    protected override void OnActivated()
    {
        World.Screen.Resized += Apply;
        Apply();
    }

    protected override void OnDeactivated() => World.Screen.Resized -= Apply;

    private void Apply()
    {
        if (Node.Get<SizeHint>() is not { } hint)
            return;
        var safe = ScreenUtils.ScaledSafeArea(_fullScreen);
        hint.PreferredHeight = hint.MinHeight = _fullScreen.Size.Y - safe.Top;
    }
}
