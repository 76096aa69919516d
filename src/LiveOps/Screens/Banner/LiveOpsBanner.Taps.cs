using static KivoChess.LiveOps.LiveOpsAnalytics;

namespace KivoChess.LiveOps;

/// <summary>This part handles taps on the banner, the end of its timer and the finish popup.</summary>
public sealed partial class LiveOpsBanner
{
    private void OnBannerClick()
    {
        Controller.Sounds.PlaySound(SoundPlacement.ButtonClick);
        if (!IsBannerActive || Controller.CurrentEvent is not { } current)
            return;
        Controller.OnBannerClicked();
        if (current.CanShowFullUi)
        {
            Controller.UiAdapter.CloseStartScreen();
            Controller.OpenLiveOpsFromBanner();
            return;
        }
        if (!Controller.BackendApi.IsInternetConnection)
            Alert(PopupType.g_event_no_connection, LiveOpsAlertPopupType.NoInternet);
        else if (Controller.ResourceManager.IsNoDiskSpace)
            Alert(PopupType.g_event_full_storage, LiveOpsAlertPopupType.NoDiskSpace);
        else if (current.PackagesValidation.HasInvalidPack)
            Alert(PopupType.g_event_smth_wrong, LiveOpsAlertPopupType.SomethingWrong);
        else
        {
            LiveopsShowLoading(current);
            // Restarts the download at once, because it may have stopped for today or be waiting for its next retry.
            Controller.ResourceManager.StartDownloadOnNewSession();
            Controller.UiAdapter.OpenLoadingScreen();
        }

        void Alert(PopupType report, LiveOpsAlertPopupType popup)
        {
            LiveopsPopupOpen(current.AnalyticsId, current.Id, report, OpenPlacement.g_startscreen, current.SegmentId);
            Controller.UiAdapter.OpenAlertPopup(popup);
        }
    }

    /// <summary>
    /// Ends the event when its time is over, because on the menu the player cannot be in the middle of a level.
    /// </summary>
    private void OnFinishTimer()
    {
        if (!_isShown && !Node.ActiveInTree)
            return;
        if (Controller.CurrentEvent is { State: LiveOpsEventState.Started } current)
        {
            current.SetCustomValue(LiveOpsEventProgress.LastLevel, null);
            Controller.UpdateState(allowFinish: true);
        }
        else
            UpdateBannerState();
    }

    private void OnFinishPopupOpened() => Unsubscribe();

    /// <param name="continueMenu">Lets the menu show its next popup.</param>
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
            if (!_isShown)
                return;
            Subscribe();
            UpdateBannerState();
        });
    }
}
