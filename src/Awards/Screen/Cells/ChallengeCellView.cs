/*
 * Fills the cell in ShowData, which the base class calls from SetData, and tints the picture
 * through IconColor when a sprite is set or the theme is applied. The tint depends on the cup
 * stored by ShowData, so SetData has to run before SetSprite.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>
/// Shows a monthly cup. A cup that has not been won yet is pale and has a progress bar. A tap opens its month in the
/// calendar.
/// </summary>
public sealed class ChallengeCellView : AwardsCellAbstract
{
    private const string LockedKey = "awards_dc_locked_cup";

    [Authored]
    private Button _button = null!;

    [Authored]
    private Node _progress = null!;

    [Authored]
    private Node _done = null!;

    [Authored]
    private ProgressBar _progressBar = null!;

    [Authored]
    private Label _textProgress = null!;

    [Authored]
    private Label _textDone = null!;

    /// <summary>
    /// Null until the first ShowData; IconColor then returns white.
    /// </summary>
    private AwardChallengeModel? _cup;

    protected override void OnStarted() => _button.Clicked += OnClick;

    protected override void ShowData(AwardCellData data)
    {
        _cup = (AwardChallengeModel)data.Award;
        _progress.Active = !_cup.IsComplete;
        _done.Active = _cup.IsComplete;
        if (_cup.IsComplete)
        {
            _textDone.Text = data.Line;
            return;
        }
        _textProgress.Text = data.Line;
        // The cast keeps the fraction: 15 of 30 gives 0.5. A required value of 0 gives an empty
        // bar instead of a division by zero.
        _progressBar.SetProgress(
            _cup.RequiredValue > 0 ? (float)_cup.CurrentValue / _cup.RequiredValue : 0,
            AwardsManager.Instance!.ShowProgressOnZero
        );
    }

    protected override Color IconColor() =>
        _cup is { IsComplete: false } && ThemeManager.GetColorStatic(LockedKey, out var ghost) ? ghost : Color.White;

    private void OnClick()
    {
        var manager = AwardsManager.Instance!;
        // Without a loaded picture the calendar is not even asked to open. If it returns false,
        // the sound and the analytics are skipped too.
        if (
            !IsSpriteSet
            || !manager.AdapterChallenges.OpenCalendar(
                manager.GetYearParam(Award.AwardId),
                manager.GetMonthParam(Award.AwardId)
            )
        )
            return;
        manager.Sounds.SoundRequest(AwardsSoundPlacements.click);
        Analytics.Action(AwardsActions.dc_calendar);
    }
}
