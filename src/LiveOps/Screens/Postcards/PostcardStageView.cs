/*
 * Builds one postcard from the levels of its stage and decides whether it is locked, played or
 * complete. Initialize must come first: it stores the controller that the win animation needs, and
 * picks the state. Only a played postcard gets squares, which are copied from a template, laid out
 * in a grid and searched for the first level that is not won. The other methods are called later
 * to resize the squares, dim a postcard that is not selected and run its animations.
 */
using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>One postcard. It is locked, covered by the squares of its open levels, or finished.</summary>
[PackSafe]
public sealed class PostcardStageView : Component
{
    public enum StageState
    {
        Locked = 0,
        Playing = 1,
        Complete = 2,
    }

    private const float FadeSeconds = 0.33f;
    private const float SideCardOpacity = 0.2f;

    /// <summary>The part that is animated when the picture is finished.</summary>
    [Authored]
    private Box _winAnimationRoot = null!;

    [Authored]
    private Box _cardLockedGO = null!;

    [Authored]
    private Box _cardUnlockedGO = null!;

    [Authored]
    private Image _levelImage = null!;

    [Authored]
    private Grid _gridLayout = null!;

    [Authored]
    private Asset<PostcardLevelView> _postcardLevelViewTemplate;

    [Authored]
    private PostcardStageCounter _counter = null!;

    [Authored]
    private Group _canvasGroup = null!;

    [Authored]
    private LiveOpsPostcardAnimationBase? _postcardAnimation;

    /// <summary>Button behind the squares, which receives all other taps on the postcard.</summary>
    [Authored]
    private Button? _missClickButton;

    private LiveOpsController _liveOpsController = null!;
    private PostcardLevelView[] _levelViews = [];
    private Tween? _tween;
    private Sequence? _winSequence;

    /// <summary>
    /// Set only while the postcard is initialized. A postcard that starts as Playing stays so, even
    /// when its last level is won.
    /// </summary>
    public StageState State { get; private set; }

    public Button? MissClickButton => _missClickButton;

    /// <param name="alreadySelected">Whether a level on an earlier postcard is already selected.</param>
    /// <returns>The level to select, or null if this postcard has none.</returns>
    public PostcardLevelView? Initialize(
        LiveOpsController liveOpsController,
        IReadOnlyList<LiveOpsLevel> stageLevels,
        LiveOpsEvent gameEvent,
        int stageNumber,
        Action<PostcardLevelView>? onLevelClick,
        Action? onMissClick,
        bool alreadySelected,
        float cardSize
    )
    {
        _liveOpsController = liveOpsController;
        // The handler is added and not removed, so Initialize is meant for a fresh copy. A second
        // call would add a second handler and, for a played postcard, a second set of squares.
        if (_missClickButton is not null)
            _missClickButton.Clicked += () => onMissClick?.Invoke();
        // Stages count from 0 but awards from 1, so stage 0 shows award 1.
        _levelImage.Picture = liveOpsController.GetCustomAward(stageNumber + 1);
        _postcardAnimation?.Initialize(liveOpsController, stageNumber);
        var (solved, current) = (
            stageLevels.Count(level => level.State == LiveOpsLevelState.Complete),
            gameEvent.Progress.EventStage
        );
        // The current stage is played, and so is a later one as long as no earlier postcard has
        // offered a level. With current stage 2, postcard 3 is locked if postcard 2 still has an
        // open level, but played if all levels of postcard 2 are won.
        if (stageNumber == current || (stageNumber > current && !alreadySelected))
            return Play(stageLevels, solved, onLevelClick, cardSize);

        // A stage without levels counts as complete here, because 0 equals 0.
        State = solved == stageLevels.Count ? StageState.Complete : StageState.Locked;
        if (State == StageState.Complete)
            _counter.Activate(solved, solved);
        else
            _counter.SetActiveState(false);
        ShowState();
        return null;
    }

    public void Resize(float cardSize)
    {
        // Only a played postcard has squares to fit.
        if (State == StageState.Playing)
            ConfigureLevelsLayout(cardSize);
    }

    /// <summary>Fits the squares to the size of the postcard. There are as many columns as rows.</summary>
    public void ConfigureLevelsLayout(float cardSize)
    {
        if (_levelViews.Length == 0)
            return;
        // The root gives whole rows only for a square number of levels. Example with 9 levels, a
        // card of 314, a gap of 4, a padding of 6 and no extra sizes: 3 rows, 314 - 2 * 4 = 306
        // free, and (306 - 6) / 3 = 100 for each cell.
        var row = MathF.Sqrt(_levelViews.Length);
        var free = cardSize + _cardUnlockedGO.ExtraSize.X + _gridLayout.Box.ExtraSize.X - (row - 1) * _gridLayout.Gap.X;
        var cell = new Vector2(free - _gridLayout.Padding.Width, free - _gridLayout.Padding.Height) / row;
        _gridLayout.Cell = cell;
        foreach (var level in _levelViews)
            level.Resize(cell);
        if (ScreenUtils.IsTablet)
            CoverGaps((int)row);
    }

    public void SetUpAlpha(bool isShow)
    {
        // Completing the old fade first makes the comparison below use its final opacity, not a
        // value halfway. Touches switch at once, without waiting for the fade.
        _tween.SafeKill(complete: true);
        _canvasGroup.TakesTouches = isShow;
        var opacity = isShow ? 1 : SideCardOpacity;
        if (_canvasGroup.Opacity != opacity)
            _tween = _canvasGroup.FadeTo(opacity, FadeSeconds).RealTime();
    }

    public void SetupAlphaToCounter(bool isShow, bool withAnimation) =>
        _counter.SetupAlphaToCounter(isShow, withAnimation);

    public void SetupAnimation(bool isShow)
    {
        if (State != StageState.Complete)
            return;
        if (isShow)
            StartAnimation();
        else
            StopAnimation();
    }

    public void StartAnimation() => _postcardAnimation?.StartAnimation();

    public void StopAnimation() => _postcardAnimation?.StopAnimation();

    /// <summary>Plays the animation of a finished postcard: it shrinks and grows back.</summary>
    public void StartWinAnimation(Action? onAnimationFinished)
    {
        // Drops a win animation that still runs, so that two sequences do not scale the same box.
        // A negative delay counts as 0. After the delay the box shrinks to 0.4 and then grows to
        // 1, slightly overshooting it because of the OutBack easing.
        _winSequence.SafeKill();
        _winSequence = new Sequence()
            .Idle(MathF.Max(_liveOpsController.Settings.PostcardWinDelay, 0))
            .Then(_winAnimationRoot.ScaleTo(0.4f, 0.33f))
            .Then(_winAnimationRoot.ScaleTo(1, 0.5f).Ease(Eases.OutBack));
        _winSequence.RealTime().EndWith(this).OnDone(onAnimationFinished);
    }

    protected override void OnDeactivated() => StopAnimation();

    protected override void OnDestroyed()
    {
        // Stops both animations, which would otherwise go on working with destroyed parts.
        _tween.SafeKill();
        _winSequence.SafeKill();
    }

    /// <summary>
    /// Creates one square for each level, in the order of the levels, which also gives its place in
    /// the grid. Returns the first square whose level is not won, or null if all are won, which
    /// lets the next postcard be played.
    /// </summary>
    private PostcardLevelView? Play(
        IReadOnlyList<LiveOpsLevel> levels,
        int solved,
        Action<PostcardLevelView>? onLevelClick,
        float cardSize
    )
    {
        State = StageState.Playing;
        _counter.Activate(solved, levels.Count);
        ShowState();
        _levelViews =
        [
            .. levels.Select(level =>
            {
                var view = _postcardLevelViewTemplate.Value.Copy(_gridLayout.Node);
                view.Node.Active = true;
                view.Initialize(level, this, onLevelClick);
                return view;
            }),
        ];
        // Needs the finished array, as the number of squares decides the size of the cells.
        ConfigureLevelsLayout(cardSize);
        return Array.Find(_levelViews, view => view.Level.State != LiveOpsLevelState.Complete);
    }

    private void CoverGaps(int inRow)
    {
        for (var i = 0; i < _levelViews.Length; i++)
        {
            // Squares fill the grid row by row: with 3 in a row, index 5 is column 2, row 1.
            var (column, row) = (i % inRow, i / inRow);
            _levelViews[i].CoverGaps(_gridLayout.Gap.X, (right, down) => IsWon(column + right, row + down));
        }

        // The column check keeps a neighbour from wrapping into another row: to the right of index
        // 5 would be index 6, which is the start of the next row. A place after the last square
        // has no view and counts as not won.
        bool IsWon(int column, int row) =>
            column >= 0
            && column < inRow
            && row >= 0
            && _levelViews.ElementAtOrDefault(row * inRow + column)?.Level.State == LiveOpsLevelState.Complete;
    }

    private void ShowState()
    {
        _cardLockedGO.Active = State == StageState.Locked;
        _cardUnlockedGO.Active = State != StageState.Locked;
    }
}
