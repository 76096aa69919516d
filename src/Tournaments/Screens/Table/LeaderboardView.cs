using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>
/// The player's rank and score when he last looked at a leaderboard, and now. The old values are -1 if he has never
/// seen it.
/// </summary>
public readonly record struct LeaderboardsOpenData(int OldRank, int OldScore, int NewRank, int NewScore)
{
    public LeaderboardsOpenData(TournamentEvent tournament, int index)
        : this(
            tournament.Data.Progress.SeenPlayerRanks.ElementAtOrDefault(index, -1),
            tournament.Data.Progress.SeenPlayerScores.ElementAtOrDefault(index, -1),
            tournament.GetPlayerRank(index),
            tournament.GetPlayerScore(index)
        ) { }
}

/// <summary>
/// A leaderboard. It opens at the rank that the player saw last. Then his points count up, and his row moves to its new
/// rank. Only visible rows exist.
/// </summary>
[PackSafe]
public sealed partial class LeaderboardView : Component, IFrameHook
{
    private const float InTheMiddle = 0.5f;
    private const float ScrollSeconds = 1;
    private const float PauseSeconds = 1;
    private const float ShadowSeconds = 1;
    private const float ShadowFadeSeconds = 0.25f;

    [Authored]
    private RowList? _list;

    [Authored]
    private LeaderboardPlayerEntryView? _template;

    [Authored]
    private RankInfo[] _ranks = [];

    /// <summary>Shadows at the ends of the list, shown while the player scrolls.</summary>
    [Authored]
    private Group? _shadows;

    [Authored]
    private bool _isWidget;

    [Authored]
    private float _rowHeight = 52;

    [Authored]
    private float _tabletRowHeight = 60;

    private List<LeaderboardUserData> _rows = [];
    private List<(TrophyType Trophy, int MaxPlace)> _trophies = [];
    private Tween? _animation;
    private float _shadowSecondsLeft = -1;
    private float _lastScrollOffset;

    /// <summary>Whether the player has seen his rank. From then on, updates do not scroll the list.</summary>
    private bool _hasShownPlayer;

    /// <summary>Raised when an animation starts or ends.</summary>
    public event Action? OnAnimatingStateChanged;

    /// <summary>Raised with the player's row when it has reached a better rank.</summary>
    public event Action<Box>? OnParticles;

    public bool Animating { get; private set; }

    /// <summary>Shows the player's old rank. <see cref="Play"/> then animates the change.</summary>
    /// <param name="trophies">Medals of this leaderboard, with the last rank that wins each.</param>
    /// <param name="isUpdate">
    /// Whether this only updates an open leaderboard. Once the player has seen his rank, updates do not scroll, and
    /// move his row only if it is visible.
    /// </param>
    public void Prepare(
        LeaderboardsOpenData data,
        LeaderboardData leaderboard,
        List<(TrophyType, int)>? trophies,
        bool isUpdate = false
    )
    {
        if (_list is null || _template is null)
            return;
        _animation?.Finish();
        var stays = isUpdate && _hasShownPlayer;
        _rows = [.. leaderboard.Data];
        _trophies = trophies ?? [];
        _rankChange = data;
        _isClimbing =
            data.OldRank >= 0
            && data.OldRank < _rows.Count
            && data.NewRank >= 0
            && data.OldRank != data.NewRank
            && (!stays || _list.RowAt(data.OldRank) is not null);
        if (_isClimbing)
            PrepareClimb();
        _list.Show(new TableRows(this), keepPlace: true);
        if (!stays)
            _list.ScrollTo(
                Math.Max(
                    data.OldRank < 0 && !_isWidget ? 0
                        : _isClimbing ? data.OldRank
                        : data.NewRank,
                    0
                ),
                InTheMiddle
            );
    }

    /// <summary>Animates the change since the player last looked.</summary>
    public void Play()
    {
        _hasShownPlayer = true;
        if (_isClimbing)
            AnimateClimb();
        else if (_rankChange.OldRank < 0)
            ScrollToPlayer(_rankChange.NewRank, pauseAtPlayer: false);
    }

    /// <summary>Scrolls to the player's rank.</summary>
    /// <param name="pauseAtPlayer">Whether to wait there, so that the player can read it.</param>
    public void ScrollToPlayer(int rank, bool pauseAtPlayer)
    {
        Finish();
        if (_list?.AnimateTo(rank, ScrollSeconds, InTheMiddle) is null && !pauseAtPlayer)
            return;
        StartAnimation(new Sequence().Idle(ScrollSeconds + (pauseAtPlayer ? PauseSeconds : 0)), Stop);
    }

    public void HideLeaderboard()
    {
        Finish();
        _hasShownPlayer = false;
        _shadowSecondsLeft = -1;
        _shadows?.Opacity = 0;
    }

    /// <summary>Updates the rows after the theme or language has changed.</summary>
    public void Refresh()
    {
        if (!Animating)
            _list?.Refresh();
    }

    /// <summary>Ends the current animation at once, or skips one that has not started.</summary>
    public void Finish()
    {
        if (_animation is { } motion)
            motion.Finish();
        else if (_isClimbing)
            FinishClimb();
    }

    protected override void OnCreated() => ThemeManager.OnThemeChanged += Refresh;

    protected override void OnDestroyed()
    {
        ThemeManager.OnThemeChanged -= Refresh;
        _animation?.Stop();
    }

    void IFrameHook.OnFrame()
    {
        if (_list is not null)
            RememberMiddle(_list);
        if (_shadows is null || _list is null)
            return;
        var scrolled = _list.Area.ScrollOffset.Y;
        var isByHand = scrolled != _lastScrollOffset && World.Input.Pointer.Pressed && !Animating;
        _lastScrollOffset = scrolled;
        if (isByHand)
        {
            if (_shadowSecondsLeft < 0)
                _shadows.FadeTo(1, ShadowFadeSeconds);
            _shadowSecondsLeft = ShadowSeconds;
        }
        else if (_shadowSecondsLeft >= 0 && (_shadowSecondsLeft -= World.Clock.Delta) < 0)
            _shadows.FadeTo(0, ShadowFadeSeconds);
    }

    private float RowHeight => ScreenUtils.IsTablet && !_isWidget ? _tabletRowHeight : _rowHeight;

    private void StartAnimation(Sequence animation, Action onEnd)
    {
        SetAnimating(true);
        _animation = animation.RealTime().EndWith(this).OnDone(onEnd);
    }

    private void Stop()
    {
        _animation = null;
        SetAnimating(false);
    }

    private void SetAnimating(bool isAnimating)
    {
        Animating = isAnimating;
        _list!.Area.Vertical = !isAnimating && !_isWidget;
        OnAnimatingStateChanged?.Invoke();
    }

    private RankInfo? RankInfoOf(int place)
    {
        foreach (var (trophy, lastPlace) in _trophies)
            if (place < lastPlace)
                return Array.FindIndex(_ranks, rank => rank.Medal == trophy) is >= 0 and var found
                    ? _ranks[found]
                    : null;
        return null;
    }

    private sealed class TableRows(LeaderboardView table) : IRowSource
    {
        public int Count => table._rows.Count;

        public Component TemplateOf(int index) => table._template!;

        public float? LengthOf(int index) => table.RowHeight;

        public void Fill(Component row, int index) => table.FillRow((LeaderboardPlayerEntryView)row, index);

        public void Release(Component row) => row.Node.Scale = System.Numerics.Vector2.One;
    }
}
