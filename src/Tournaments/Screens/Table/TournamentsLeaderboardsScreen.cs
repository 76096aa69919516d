/*
 * Runs the leaderboards as pages with tabs, using one copy of a template for each. OpenTab is the
 * centre: it hands a leaderboard's current data to its LeaderboardView, plays the change and
 * reports the visit, or only prepares it while the screen is covered and leaves the rest to
 * ShowUnseenUpdate. Work that must wait for an animation goes through RunAfterAnimation into the
 * single slot _afterAnimation, which OnAnimatingStateChanged empties once no leaderboard is
 * animating. ShowLogic has to configure the leaderboards before updates can show anything, and
 * HideLogic drops the waiting work and resets the request and final-rank state.
 */
using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>
/// A screen with a leaderboard, which can show the player's final rank before the finish popup opens.
/// </summary>
public interface ILeaderboardsView
{
    /// <param name="onShown">Called when the player has seen his final rank.</param>
    void ProceedTournamentFinished(Action onShown);
}

/// <summary>
/// Shows the tournament's leaderboards, each with a tab, and the remaining time. A tab has a dot if the player's rank
/// there has changed since he last saw it.
/// </summary>
public abstract class TournamentsLeaderboardsScreen : TournamentsScreen, ILeaderboardsView
{
    /// <summary>
    /// What OnSubscribe still has to do after a failed request. ShowFailPopUp turns into Close when
    /// it is handled, so the popup comes on one subscription and the closing on the next.
    /// </summary>
    private enum ActionAfterRequest
    {
        None = 0,
        Close = 1,
        ShowFailPopUp = 2,
    }

    [Authored]
    private CountdownText? _countdown;

    [Authored]
    private SegmentedControlsV2? _tabs;

    [Authored]
    private PageStrip? _pages;

    [Authored]
    private LeaderboardView? _leaderboardTemplate;

    [Authored]
    private Particles? _particles;

    /// <summary>Boxes that get the width of a leaderboard.</summary>
    [Authored]
    private Box[] _columns = [];

    [Authored]
    private float _columnWidth = 343;

    [Authored]
    private float _tabletColumnWidth = 560;

    [Authored]
    private float _margin = 16;

    private readonly List<LeaderboardView> _leaderboards = [];
    private ActionAfterRequest _actionAfterRequest;
    private PopupType _analyticsPopUpType;
    /// <summary>
    /// Holds one action. A later one replaces it, so of several updates during an animation only
    /// the last is run, and it reads the data of that moment.
    /// </summary>
    private Action? _afterAnimation;

    /// <summary>Whether the player is seeing his final rank, so that updates are ignored.</summary>
    private bool _isShowingFinalRank;

    /// <summary>
    /// Whether the leaderboard has changed while another window covered the screen. The change is shown afterwards.
    /// </summary>
    private bool _hasUnseenUpdate;

    /// <summary>
    /// Whether the screen was opened from the result of a game. The points then count up before the player's row moves.
    /// </summary>
    protected virtual bool IsModal => false;
    protected override PopupType AnalyticsPopUpType => _analyticsPopUpType;
    public override string ScreenId => "tournaments_leaderboards";

    /// <summary>
    /// Chains three steps through RunAfterAnimation: show the final data, scroll to the player,
    /// call onShown. A step with no animation to wait for runs at once, within the same call. If
    /// the screen is hidden first, the waiting step is dropped and HideLogic requests the finish
    /// popup instead.
    /// </summary>
    public void ProceedTournamentFinished(Action onShown)
    {
        _actionAfterRequest = ActionAfterRequest.None;
        _isShowingFinalRank = true;
        _hasUnseenUpdate = false;
        Unsubscribe();
        RunAfterAnimation(ShowFinalPlaces);

        void ShowFinalPlaces()
        {
            OpenTab(Current, isUpdate: true);
            RunAfterAnimation(ShowPlayer);
        }

        void ShowPlayer()
        {
            // With pauseAtPlayer the leaderboard counts as animating even if nothing scrolls, so
            // FinishShowing waits 1 + 1 = 2 seconds.
            CurrentLeaderboard?.ScrollToPlayer(Tournament?.GetPlayerRank(Current) ?? -1, pauseAtPlayer: true);
            RunAfterAnimation(FinishShowing);
        }

        void FinishShowing()
        {
            // Cleared before the callback, so that hiding the screen from there does not request
            // the finish popup again.
            _isShowingFinalRank = false;
            onShown();
        }
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        _pages?.PageTurned += OnPageSwiped;
        PostIfSubscribed(ShowUnseenUpdate);
        var action = _actionAfterRequest;
        // Moves the state on before anything is posted: ShowFailPopUp leaves Close for the next
        // subscription, and the other values leave None.
        _actionAfterRequest =
            action == ActionAfterRequest.ShowFailPopUp ? ActionAfterRequest.Close : ActionAfterRequest.None;
        if (action == ActionAfterRequest.Close)
            PostIfSubscribed(Close);
        else if (action == ActionAfterRequest.ShowFailPopUp)
            PostIfSubscribed(static () => Controller.UiController.ShowPopUp_Internal(PopUpType.LeaderboardUpdateFail));
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        _pages?.PageTurned -= OnPageSwiped;
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        if (Tournament is not { HasLeaderboards: true } tournament)
            return;
        tournament.MarkLeaderboardsVisited();
        Configure(tournament);
        // Configure has just opened the first tab, so with several leaderboards the type is that
        // of the first tab.
        _analyticsPopUpType = tournament.Leaderboards.Count == 1 ? PopupType.tr_screen : PopupType.tr_screen_sum_tab;
        TournamentsAnalytics.TournamentScreen(tournament.Name, _analyticsPopUpType, Settings!.Placement, -1);
        if (Settings.SendRequest)
            Controller.BackendController.RequestTournamentInfo(RequestReason.click, OnResponse);
    }

    protected override void HideLogic(Action? onComplete)
    {
        if (_isShowingFinalRank)
            // The player has left before the finish popup could open, so it follows later.
            Controller.UiController.RequestShowPopUp(PopUpType.EventEnded);
        _actionAfterRequest = ActionAfterRequest.None;
        // Dropped before the tables are hidden. HideLeaderboard finishes a running animation, and
        // its event would otherwise run the waiting action while the screen closes.
        _afterAnimation = null;
        _isShowingFinalRank = false;
        _countdown?.Stop();
        foreach (var table in _leaderboards)
            table.HideLeaderboard();
        Controller.Data.AvatarController?.UnloadUnusedAvatars();
        base.HideLogic(onComplete);
    }

    protected override void OnOrientationChanged(KivoScreenOrientation orientation)
    {
        base.OnOrientationChanged(orientation);
        SetColumnWidths();
    }

    protected override void ApplyLocalization(string languageCode)
    {
        base.ApplyLocalization(languageCode);
        if (_leaderboards.Count == 0)
            return;
        ShowTabs();
        foreach (var table in _leaderboards)
            table.Refresh();
    }

    /// <summary>Shows the new data after the current animation.</summary>
    protected override void OnTournamentChanged()
    {
        if (_isShowingFinalRank)
            return;
        UpdateBadges();
        // The badges change at once, but the rows wait. The state is checked inside the action,
        // because the tournament can end while an animation runs.
        RunAfterAnimation(() =>
        {
            if (Tournament is { State: TournamentState.Active })
                OpenTab(Current, isUpdate: true);
        });
    }

    private int Current => _pages?.Current ?? 0;
    private LeaderboardView? CurrentLeaderboard => _leaderboards.ElementAtOrDefault(Current);

    private void Configure(TournamentEvent tournament)
    {
        var left = tournament.FinishDate - Controller.TimeStampController.ServerTimeStamp;
        // The seconds left come from the server's time and are added to the local clock, so a
        // wrong device clock does not change the countdown. A finish at 5000 with server time 4400
        // gives 600 seconds from now.
        _countdown?.StartCountdown(World.Clock.Utc.AddSeconds(left), TournamentsLocalizationController.FormatTime);
        SetColumnWidths();
        // Copies are kept between openings and only the missing ones are made, so the handlers
        // below are attached once per copy. Without a template or page content the loop does not
        // run.
        while (
            _leaderboardTemplate is not null
            && _pages?.Content is { } content
            && _leaderboards.Count < tournament.Leaderboards.Count
        )
        {
            var table = _leaderboardTemplate.Copy(content);
            table.Node.Active = true;
            ((Box)table.Node).FillParent();
            table.OnParticles += PlayParticles;
            table.OnAnimatingStateChanged += OnAnimatingStateChanged;
            _leaderboards.Add(table);
        }
        _pages?.Horizontal = Controller.AppInfoProvider.UseSwipeForLeaderboards && _leaderboards.Count > 1;
        _pages?.Show([.. _leaderboards.Select(static table => table.Box)]);
        ShowTabs();
        OpenTab(0);
    }

    private void ShowTabs()
    {
        var texts = LocalizationControllerBase.Instance!;
        _tabs?.Node.Active = _leaderboards.Count > 1;
        _tabs?.Init(
            new(
                [
                    .. _leaderboards.Select(
                        (_, i) => texts.PrepareForLabel(texts.GetValueByKey($"tournaments_leaderboards_tab_{i}"))
                    ),
                ],
                OnTabClicked
            )
        );
        _tabs?.SelectControl(Current, animated: false);
        UpdateBadges();
    }

    private void SetColumnWidths()
    {
        // The margin is kept on both sides. On a phone 320 wide the column gets 320 - 32 = 288,
        // and from 375 on it stays at 343.
        var width = MathF.Min(ScreenUtils.IsTablet ? _tabletColumnWidth : _columnWidth, Box.Size.X - 2 * _margin);
        foreach (var column in _columns)
            column.SetSize(Axis.Horizontal, width);
    }

    private void OpenTab(int index, bool isUpdate = false)
    {
        if (Tournament is not { } tournament || index >= _leaderboards.Count || index >= tournament.Leaderboards.Count)
            return;
        var (board, data) = (tournament.Leaderboards[index], new LeaderboardsOpenData(tournament, index));
        // With equal scores the counting takes no time, so here the row moves without it. Only a
        // modal screen keeps the old score and counts up.
        if (!IsModal)
            data = data with { OldScore = data.NewScore };
        _leaderboards[index].Prepare(data, board, tournament.AvailableTrophies.GetValueOrDefault(board.Type), isUpdate);
        // ProceedTournamentFinished unsubscribes the screen itself, so while the final rank is
        // shown a missing subscription must not postpone the animation.
        _hasUnseenUpdate = !_isShowingFinalRank && (!IsSubscribed || IsTutorialDue);
        if (_hasUnseenUpdate)
            return;
        _leaderboards[index].Play();
        // A postponed update has returned above, so a change that the player could not see is not
        // reported as visited.
        tournament.OnLeaderboardVisited(index);
        UpdateBadges();
    }

    private void ShowUnseenUpdate()
    {
        // OpenTab sets the flag anew, so an update that still cannot be shown stays pending for a
        // later subscription.
        if (_hasUnseenUpdate)
            OpenTab(Current, isUpdate: true);
    }

    private void UpdateBadges()
    {
        // The open tab gets no badge, since its change is on view. The text is a single space
        // because the badge is only a dot.
        for (var i = 0; i < _leaderboards.Count; i++)
            _tabs?.SetControlBadge(i, i != Current && Tournament?.LeaderboardProgressDiffers(i) == true ? " " : null);
    }

    private void OnTabClicked(int index)
    {
        // A click on the open tab does nothing: its rows are not prepared again and no analytics
        // are sent.
        if (index == Current || _pages is null)
            return;
        _pages.GoTo(index);
        OnTabChanged(index);
        _analyticsPopUpType = index == 0 ? PopupType.tr_screen_sum_tab : PopupType.tr_screen_best_tab;
        if (Tournament is { } tournament)
            TournamentsAnalytics.TournamentScreen(tournament.Name, _analyticsPopUpType, Settings!.Placement, -1);
        Click();
    }

    private void OnPageSwiped(int page, int from) => OnTabChanged(page);

    private void OnTabChanged(int index)
    {
        // Drops what waited for the animation of the tab being left. OpenTab then reads the
        // current data for the new one.
        _afterAnimation = null;
        _tabs?.SelectControl(index, animated: true);
        OpenTab(index);
    }

    /// <summary>
    /// Only a failure on a shown screen matters. If subscribed, the popup opens now and Close is
    /// stored first, ready for the next subscription. If covered, the popup itself is stored and
    /// OnSubscribe opens it later.
    /// </summary>
    private void OnResponse(bool success)
    {
        if (success || !IsShown)
            return;
        if (!IsSubscribed)
        {
            _actionAfterRequest = ActionAfterRequest.ShowFailPopUp;
            return;
        }
        _actionAfterRequest = ActionAfterRequest.Close;
        Controller.UiController.ShowPopUp_Internal(PopUpType.LeaderboardUpdateFail);
    }

    private void RunAfterAnimation(Action action)
    {
        // Looks only at the open leaderboard, but a stored action waits until none of them is
        // animating.
        if (CurrentLeaderboard is { Animating: true })
            _afterAnimation = action;
        else
            action();
    }

    private void OnAnimatingStateChanged()
    {
        // Each table raises this event, and one on another page may still be moving. Rotation
        // stays off until the last has stopped.
        if (_leaderboards.Exists(static table => table.Animating))
        {
            Controller.UiController.DisableAutorotation();
            return;
        }
        Controller.UiController.EnableAutorotation();
        var waiting = _afterAnimation;
        // The slot is emptied before the call, because the action may store the next step there,
        // as ShowPlayer does with FinishShowing. Clearing it afterwards would lose that step.
        _afterAnimation = null;
        waiting?.Invoke();
    }

    private void PlayParticles(Box row)
    {
        if (_particles is not { } particles)
            return;
        particles.Play();
        Start(KeepParticlesAtRow(particles, row));
    }

    /// <summary>
    /// Moves the particles with the player's row, because the window can turn while they fly. They are not a part of
    /// the row, so that they are drawn over all rows.
    /// </summary>
    private static IEnumerator<Wait> KeepParticlesAtRow(Particles particles, Box row)
    {
        // Rows are reused, so the loop also ends when this one is switched off or now shows
        // another player.
        while (particles.Playing && row.Get<LeaderboardPlayerEntryView>() is { On: true, Entry.Player.IsPlayer: true })
        {
            // The row's centre is converted from its own space to the world. The depth is the
            // particles' own, so only their position on the plane follows the row.
            particles.Node.WorldPosition = new(
                Vector2.Transform(row.Rect.Center, row.ToWorld),
                particles.Node.WorldDepth
            );
            yield return Wait.NextFrame;
        }
    }
}

/// <summary>The leaderboards when opened from the menu, with a button to play.</summary>
[PackSafe]
public sealed class TournamentsLeaderboardsScreenController : TournamentsLeaderboardsScreen;

/// <summary>The leaderboards when opened from the result of a game, to which the player returns.</summary>
[PackSafe]
public sealed class TournamentsLeaderboardsModalScreenController : TournamentsLeaderboardsScreen
{
    protected override bool IsModal => true;
    protected override bool HasTutorial => false;

    protected override void OnBackButton()
    {
        ReportAction(CloseAction.done);
        Click();
        Close();
    }

    /// <summary>
    /// The back button and the closing after a failed request both come through here, so both
    /// return with the same transition.
    /// </summary>
    protected override void Close() => _manager.Back(SheetOrPage.CloseTransition);
}
