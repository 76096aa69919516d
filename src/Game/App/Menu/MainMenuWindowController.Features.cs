/*
 * Connects the main menu to the daily challenge, live ops and awards. ShowFeatures fills one field
 * per feature and leaves it null when the player does not have it, and the other methods skip a
 * null field. It must therefore run before SubscribeFeatures. A tap on the daily challenge tab
 * only sets a flag and closes the windows; HideFeatures then opens the calendar.
 */
using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>The entries of the large features. Each is there when the feature exists and this player has it.</summary>
public sealed partial class MainMenuWindowController
{
    private IDailyChallenge? _dailyChallenge;
    private IDailyChallengeBanner? _dailyChallengeBanner;
    private ILiveOpsBanner? _liveOpsBanner;
    private IAwards? _awards;

    /// <summary>The feature's own screens come when the menu has gone.</summary>
    private bool _openCalendarRequested;

    private void ShowFeatures()
    {
        // Needs both the profile flag and a registered instance. The banner below depends on this
        // result, so it is never used without its feature.
        _dailyChallenge = _userProfileManager.IsDc ? Found<IDailyChallenge>() : null;
        _dailyChallengeBanner = _dailyChallenge is null ? null : _view.DailyChallengeBanner;
        _view.SetDailyChallengeActive(_dailyChallenge is not null);
        _dailyChallengeBanner?.OnInitialize();
        _dailyChallengeBanner?.Show();

        _liveOpsBanner = _userProfileManager.IsLiveOps ? _view.LiveOpsBanner : null;
        if (_liveOpsBanner is { } banner)
        {
            banner.Initialize();
            banner.StartScreenPopupProvider.RequestToShowPopup = ShowLiveOpsPopup;     // of the provider that has just been made
            banner.Show();
            // The handler above only answers later requests, so a popup that is already due is
            // asked for once here.
            ShowLiveOpsPopup(banner.StartScreenPopupProvider);
        }
        _view.SetLiveOpsActive(_liveOpsBanner is { IsBannerActive: true });

        _awards = _userProfileManager.IsAwards ? Found<IAwards>() : null;
        _view.SetActiveAwardsButton(_awards is not null);
        // Sets the starting count without waiting for an event. Without awards it is 0.
        OnUnwatchedCountChanged();
    }

    private void SubscribeFeatures()
    {
        _dailyChallengeBanner?.Subscribe(CloseProjectUi, _manager);
        _view.TabBarController.Subscribe(OnNavBarClick);
        _liveOpsBanner?.Subscribe();
        if (_awards is not null) _awards.UnwatchedCountChanged += OnUnwatchedCountChanged;
    }

    private void UnsubscribeFeatures()
    {
        _dailyChallengeBanner?.Unsubscribe();
        _view.TabBarController.Unsubscribe();
        _liveOpsBanner?.Unsubscribe();
        if (_awards is not null) _awards.UnwatchedCountChanged -= OnUnwatchedCountChanged;
    }

    private void HideFeatures()
    {
        _dailyChallengeBanner?.Hide();
        if (!_openCalendarRequested) return;
        // Cleared before the call, so that the next hide does not open the calendar again.
        _openCalendarRequested = false;
        _dailyChallenge?.OpenCalendar();
    }

    private static void ShowLiveOpsPopup(IStartScreenPopupProvider provider)
    {
        if (provider.IsNeedToShowPopup()) provider.ShowPopup(null);
    }

    private void OnUnwatchedCountChanged() => _view.SetUnwatchedAwardsCount(_awards?.GetTotalUnwatched() ?? 0);
    private void OnAwards() => _awards?.OpenScreen(_manager);

    private void OnNavBarClick(TabBarButtonType type)
    {
        if (type != TabBarButtonType.DailyChallenge) return;
        // Set before the windows close, because HideFeatures reads it.
        _openCalendarRequested = true;
        CloseProjectUi();
    }

    private void CloseProjectUi() => (_manager as WindowsManager)?.CloseAll();

    private static T? Found<T>() where T : class => ProjectContext.TryGetInstance<T>(out var feature) ? feature : null;
}
