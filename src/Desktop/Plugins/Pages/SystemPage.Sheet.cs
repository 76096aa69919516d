using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Desktop;

/// <summary>
/// This part shows pages on a tablet as sheets, with the size, position and animation of the game's own sheets. A page
/// that is opened from the settings then looks like another page of their sheet.
/// </summary>
internal sealed partial class SystemPage
{
    private const float SlideSeconds = 0.3f;

    /// <summary>Opacity of the shade on a sheet while another one slides over it.</summary>
    private const float ShadeOpacity = 0.5f;

    private static readonly string[] _sheetTemplates = ["page", "help", "records"];

    private bool _isSheet;
    private bool _isOnSheet;

    private Box Content => (Box)Root.Find("Safe/Page")!;

    /// <summary>
    /// Slides the page in if it was opened from another sheet. That sheet has already darkened the game.
    /// </summary>
    private void SlideIn()
    {
        var below = _device.Pages.LastOrDefault();
        _isOnSheet = below?._isSheet ?? _device.World.All<ModalWindowBehaviour>().Any(sheet => sheet.Node != Root);
        if (!_isOnSheet)
            return;
        Root.Get<Image>()!.Color = Color.Clear;
        Root.Find("Shade")!.Active = false;
        Content.Offset = new(Content.Size.X, 0);
        Slide(Vector2.Zero, ShadeOpacity);
    }

    /// <summary>Slides the page out and destroys it. The sheet below accepts input at once.</summary>
    private void SlideOut()
    {
        Root.Get<Group>()!.TakesTouches = false;
        Root.GetBelow<SheetHeight>()?.LeaveTop();
        Slide(new(Content.Size.X, 0), 0).Finally(Root.Destroy);
    }

    private Tween Slide(Vector2 to, float shade)
    {
        Part<Image>("Safe").FadeTo(shade, SlideSeconds).RealTime();
        return Content.OffsetTo(to, SlideSeconds).Ease(AnimationUtils.DefaultCurve).RealTime();
    }
}
