using static KivoChess.LiveOps.LiveOpsAnalytics;

namespace KivoChess.LiveOps;

/// <summary>What follows when the player taps the banner, or its time runs out.</summary>
public sealed partial class LiveOpsBanner
{
    private void OnBannerClick()
    {
        Controller.Sounds.PlaySound(SoundPlacement.ButtonClick);
        if (!IsBannerActive || Controller.CurrentEvent is not { } current) return;
        Controller.OnBannerClicked();
        if (current.CanShowFullUi)
        {
            Controller.UiAdapter.CloseStartScreen();
            Controller.OpenLiveOpsFromBanner();
            return;
        }
        if (!Controller.BackendApi.IsInternetConnection) Alert(PopupType.g_event_no_connection, LiveOpsAlertPopupType.NoInternet);
        else if (Controller.ResourceManager.IsNoDiskSpace) Alert(PopupType.g_event_full_storage, LiveOpsAlertPopupType.NoDiskSpace);
        else if (current.PackagesValidation.HasInvalidPack) Alert(PopupType.g_event_smth_wrong, LiveOpsAlertPopupType.SomethingWrong);
        else
        {
            LiveopsShowLoading(current);
            // It may have been given up for today, or be about to wait for minutes.
            Controller.ResourceManager.StartDownloadOnNewSession();
            Controller.UiAdapter.OpenLoadingScreen();
        }

        void Alert(PopupType report, LiveOpsAlertPopupType popup)
        {
            LiveopsPopupOpen(current.AnalyticsId, current.Id, report, OpenPlacement.g_startscreen, current.SegmentId);
            Controller.UiAdapter.OpenAlertPopup(popup);
        }
    }

    /// <summary>On the menu nobody is in the middle of a level: the event ends at once.</summary>
    private void OnFinishTimer()
    {
        if (!_isShown && !Node.ActiveInTree) return;
        if (Controller.CurrentEvent is { State: LiveOpsEventState.Started } current)
        {
            current.SetCustomValue(LiveOpsEventProgress.LastLevel, null);
            Controller.UpdateState(allowFinish: true);
        }
        else UpdateBannerState();
    }

    private void OnFinishPopupOpened() => Unsubscribe();

    /// <param name="continueMenu">Lets the menu tell the next thing.</param>
    private void OnFinishPopupClosed(Action continueMenu)
    {
        if (!_isShown)
        {
            continueMenu();
            return;
        }
        _animation.DoFinalize();
        continueMenu();
        SetBannerState(LiveOpsBannerState.Hidden, animated: true, () =>
        {
            if (!_isShown) return;
            Subscribe();
            UpdateBannerState();
        });
    }
}
