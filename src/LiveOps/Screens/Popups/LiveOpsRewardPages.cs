using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Shows a reward with a badge for its number.</summary>
[PackSafe]
public sealed class LiveOpsSliderPageRewardCounted : LiveOpsSliderPageRewardBase
{
    [Authored]
    private Box _counterGO = null!;

    [Authored]
    private Label _counterText = null!;

    [Authored]
    private LocalizedRichFont _localizedRichFont = null!;

    [Authored]
    private bool _useCounter;

    [Authored]
    private bool _isCounterWithPlus;

    /// <summary>Smallest width of the badge.</summary>
    [Authored]
    private float _minWidth = 38;

    /// <summary>Space beside the badge's text.</summary>
    [Authored]
    private float _offsets = 16;

    protected override void OnShow()
    {
        _counterGO.Active = _useCounter;
        if (!_useCounter || RewardItem is null)
            return;
        _localizedRichFont.StartNow();
        _counterText.Text = LiveOpsLocalization.FormatCounterWithFix(_isCounterWithPlus, RewardItem.Data);
        _counterGO.SetSize(Axis.Horizontal, MathF.Max(_counterText.PreferredWidth + _offsets, _minWidth));
    }
}

/// <summary>Shows a medal, which the player keeps among his awards.</summary>
[PackSafe]
public sealed class LiveOpsSliderPageRewardMedal : LiveOpsSliderPageRewardBase
{
    [Authored]
    private LiveOpsAwardView _award = null!;

    protected override void OnShow()
    {
        if (RewardItem is { } item)
            _award.Show(item.Id);
    }

    protected override void OnHide() => _award.Hide();
}
