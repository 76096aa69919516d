/*
 * Writes the number of won levels and the total into a translated text, and fades the counter in
 * or out. Both numbers stay in fields, so that the text can be built again when the language
 * changes while the component is active. Visibility has two separate controls: the panel is
 * switched on or off, while the group only changes its opacity.
 */
using System.Globalization;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>A text above a postcard that shows how many levels are won, such as "4 of 9".</summary>
[PackSafe]
public sealed class PostcardStageCounter : Component
{
    private const float FadeSeconds = 0.33f;

    [Authored]
    private Node _levelsCountPanel = null!;

    [Authored]
    private Label _levelsCount = null!;

    [Authored]
    private Group _counterCanvasGroup = null!;
    private Tween? _tween;
    private int _count;
    private int _from;

    public void Activate(int solvedCount, int totalCount)
    {
        SetActiveState(true);
        SetupCountProgress(solvedCount, totalCount);
    }

    public void SetActiveState(bool isActive) => _levelsCountPanel.Active = isActive;

    public void SetupCountProgress(int count, int from)
    {
        _count = count;
        _from = from;
        UpdateText();
    }

    public void SetupAlphaToCounter(bool isShow, bool withAnimation)
    {
        // Ends a running fade first, which would otherwise go on changing the opacity after the
        // new value is set.
        _tween.SafeKill(complete: true);
        var opacity = isShow ? 1 : 0;
        if (withAnimation)
            _tween = _counterCanvasGroup.FadeTo(opacity, FadeSeconds).RealTime();
        else
            _counterCanvasGroup.Opacity = opacity;
    }

    protected override void OnActivated() => LiveOpsLocalization.LanguageChanged += UpdateText;

    protected override void OnDeactivated() => LiveOpsLocalization.LanguageChanged -= UpdateText;

    private void UpdateText()
    {
        var text = string.Format(
            CultureInfo.InvariantCulture,
            LiveOpsLocalization.GetTranslation(LiveOpsLKeys.liveops_postcard_progress),
            _count,
            _from
        );
        // The Arabic conversion comes last, so that it covers the inserted numbers too.
        _levelsCount.Text = LiveOpsLocalization.IsArabic ? LiveOpsLocalization.FixArabic(text) : text;
    }
}
