/*
 * Adds a visible waiting phase to the simple hint button. RequestHint starts it, and
 * HintUseCallback ends it, called from outside or by a second tap. The inherited IsHintRequested
 * tells OnClick which of the two a tap means.
 */
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>
/// A hint button for hints that apply to a square. Until the player has chosen the square, the button is highlighted
/// and shows a tooltip. A second tap cancels the hint.
/// </summary>
public sealed class HintButtonSelectable : HintButtonSimple
{
    private const float TooltipSeconds = 3;
    private const float TooltipFadeSeconds = 0.15f;

    [Authored]
    private Button _tooltipClose = null!;

    [Authored]
    private Group _tooltip = null!;

    [Authored]
    private Node _highlight = null!;

    [Authored]
    private Node _counterCross = null!;

    [Authored]
    private Node _inactiveCounter = null!;

    private Tween? _tooltipMotion;

    /// <summary>
    /// Raised when a request ends, whether the hint was used or cancelled.
    /// </summary>
    public event Action? HintClosed;

    public override void Init(HintButtonSettings settings)
    {
        base.Init(settings);
        _tooltip.Opacity = 0;
        _tooltip.Node.Active = false;
        _tooltipClose.Clicked += HideTooltip;
    }

    public override void HintUseCallback(bool isUsed)
    {
        // The base call clears IsHintRequested, so this check must come first; it keeps repeated
        // calls from raising HintClosed again.
        if (!IsHintRequested)
            return;
        base.HintUseCallback(isUsed);
        HintClosed?.Invoke();
        SetHighlighted(false);
        HideTooltip();
    }

    protected override void OnClick()
    {
        // Cancelling skips the base checks, so it works even while CanUseNowFunc returns false.
        if (IsHintRequested)
            HintUseCallback(isUsed: false);
        else
            base.OnClick();
    }

    protected override void RequestHint()
    {
        SetHighlighted(true);
        _tooltip.Node.Active = true;
        _tooltipMotion?.Stop();
        // Fades out by itself after 0.15 + 3 + 0.15 = 3.3 seconds; the highlight stays until the
        // request ends.
        _tooltipMotion = new Sequence()
            .Then(_tooltip.FadeTo(1, TooltipFadeSeconds))
            .Idle(TooltipSeconds)
            .Then(_tooltip.FadeTo(0, TooltipFadeSeconds))
            .RealTime();
        // Comes last because a HintRequested handler may end the request at once, which must find
        // the visuals already on.
        base.RequestHint();
    }

    private void SetHighlighted(bool isHighlighted)
    {
        _highlight.Active = _counterCross.Active = isHighlighted;
        _inactiveCounter.Active = !isHighlighted;
    }

    private void HideTooltip()
    {
        _tooltipMotion?.Stop();
        _tooltipMotion = _tooltip.FadeTo(0, TooltipFadeSeconds).RealTime();
    }
}
