/*
 * Keeps the menu banner in step with the current tournament. UpdateBannerState turns the
 * tournament's state into a banner state, and OnStateUpdated then creates, fills or stops the view
 * to match _state. The view is a copy of a template from the UI controller, belongs to one
 * tournament id, and is thrown away when the tournament or the user changes. Without an enabled
 * controller the methods do nothing, so a banner can exist while tournaments are off.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>The tournament's banner on the menu. The view inside it is loaded with the tournament.</summary>
public sealed class TournamentsBanner : BaseBanner<TournamentsBannerView>, IMenuEntry
{
    private const float SmallHeight = 48;

    [Authored]
    private float _height = 84;

    /// <summary>
    /// Looked up again on each use, and null while tournaments are missing or disabled, so callers
    /// have to handle null.
    /// </summary>
    private static TournamentsController? Controller =>
        TournamentsController.Instance is { IsEnabled: true } controller ? controller : null;

    public override bool IsOffered => Controller is { Data.AppStateSender.HasPlayedEnough: true };

    IStartScreenPopupProvider? IMenuEntry.StartScreenPopupProvider =>
        Controller?.Data.UiAdapter as IStartScreenPopupProvider;

    /// <summary>Makes the banner lower if an event's banner is above it.</summary>
    void IMenuEntry.SetBannersAbove(int above) => Box.SetSize(Axis.Vertical, above > 0 ? SmallHeight : _height);

    protected override void OnInitialize() { }

    protected override void OnSubscribe()
    {
        Controller?.TournamentUpdated += OnTournamentUpdated;
        // OnUnsubscribe removed the click listener from a view that is still alive, so it has to
        // be added again.
        if (_bannerView.IsAlive())
            _bannerView!.Subscribe(OnBannerClick);
        // Catches up with changes that were missed while the banner was not subscribed.
        OnTournamentUpdated();
    }

    protected override void OnUnsubscribe()
    {
        if (_bannerView.IsAlive())
            _bannerView!.Unsubscribe();
        Controller?.TournamentUpdated -= OnTournamentUpdated;
    }

    /// <summary>
    /// Runs later instead of at once, so the banner may be gone by then; UpdateBannerState checks
    /// Alive for this reason.
    /// </summary>
    protected override void OnFocused() => World.Post(UpdateBannerState);

    protected override void OnBecomeVisible()
    {
        if (_state == BannerState.Active && _bannerView.IsAlive())
            _bannerView!.StartTimer();
    }

    protected override void OnDestroyed()
    {
        if (Controller is not { } controller)
            return;
        controller.TournamentUpdated -= OnTournamentUpdated;
        controller.UserChanged -= DestroyView;
        controller.IsBannerActive(false);
    }

    protected override void UpdateBannerState()
    {
        if (!Alive || Controller is not { } controller)
            return;
        // The view was destroyed if another player has signed in while a window covered the menu.
        if (_state is BannerState.Active or BannerState.ActiveStub && !_bannerView.IsAlive())
            _state = BannerState.None;
        switch (controller.CurrentTournament)
        {
            // The tournament has gone but its view is still there: the view and the resources have
            // to stay until the hiding animation ends, so they are released in the callback.
            // Without a view, null falls through to the default case.
            case null when _bannerView.IsAlive():
                SetBannerState(BannerState.Hidden, animated: true, () =>
                {
                    DestroyView();
                    controller.EventController.UnloadResources();
                });
                break;
            // A finished tournament keeps a banner only if the player has already seen it while it
            // was active.
            case { State: TournamentState.Finished, Silent: false, Data.IsBannerShown: true }:
                SetBannerState(BannerState.ActiveStub, animated: false);
                break;
            case { State: TournamentState.Active, Silent: false } tournament:
                // Animated only the first time; once IsBannerShown is set, the banner appears at
                // once.
                SetBannerState(BannerState.Active, animated: !tournament.Data.IsBannerShown);
                break;
            // Covers silent tournaments, finished ones whose banner was never shown, other states,
            // and no tournament without a view.
            default:
                SetBannerState(BannerState.Hidden, animated: false);
                DestroyView();
                break;
        }
    }

    protected override void OnStateUpdated()
    {
        if (Controller is not { } controller)
            return;
        if (_state == BannerState.Hidden)
        {
            controller.IsBannerActive(false);
            if (_bannerView.IsAlive())
                _bannerView!.StopTimer();
            return;
        }
        // ValidateBannerView has already hidden the banner if it found no template, so there is
        // nothing left to update.
        if (controller.CurrentTournament is not { } tournament || !ValidateBannerView(tournament))
            return;
        controller.IsBannerActive(true);
        _bannerView!.Node.Active = true;
        _bannerView.UpdateBadge();
        _bannerView.UpdateDescription();
        _bannerView.EnableActiveState(_state == BannerState.Active);
        // ActiveStub stops here: a finished tournament has no countdown and does not count as
        // shown.
        if (_state != BannerState.Active)
            return;
        _bannerView.StartTimer();
        tournament.OnBannerShown();
    }

    private void OnTournamentUpdated()
    {
        UpdateBannerState();
        if (!_bannerView.IsAlive())
            return;
        _bannerView!.UpdateBadge();
        _bannerView.UpdateDescription();
        if (_state == BannerState.Active)
            _bannerView.StartTimer(); // the service may have corrected the remaining time
    }

    private void OnBannerClick()
    {
        if (Controller is not { } controller)
            return;
        controller.Data.SoundsAdapter.SoundRequested(TournamnetsSoundPlacement.click);
        controller.UiController.OnBannerClicked();
    }

    /// <summary>
    /// Makes sure that the view belongs to this tournament. A view with another id is replaced,
    /// since its template may differ. Returns false, with the banner hidden, if there is no
    /// template to copy.
    /// </summary>
    private bool ValidateBannerView(TournamentEvent tournament)
    {
        if (_bannerView.IsAlive() && _bannerView!.EventId == tournament.Id)
            return true;
        DestroyView();
        if (Controller?.UiController.GetBannerTemplate is not { } template)
        {
            SetBannerState(BannerState.Hidden, animated: false);
            return false;
        }
        _bannerView = template.Copy(Node);
        _bannerView.Box.FillParent();
        _bannerView.EventId = tournament.Id;
        _bannerView.Subscribe(OnBannerClick);
        // Adds the listener only now, because OnDestroyed is not called for a banner that was never active.
        Controller.UserChanged += DestroyView;
        return true;
    }

    private void DestroyView()
    {
        // Removed here because ValidateBannerView adds it for each new view; otherwise the
        // listeners would pile up.
        Controller?.UserChanged -= DestroyView;
        if (_bannerView.IsAlive())
            _bannerView!.Node.Destroy();
        _bannerView = null;
    }
}
