using KivoChess.Ui;
using static KivoChess.LiveOps.EventFinishedPopUpSettings;

namespace KivoChess.LiveOps;

/// <summary>
/// Lets the menu show the finish popup of an event that is over. An event that the player has never seen ends without a
/// popup.
/// </summary>
/// <param name="onOpenPopup">Called when the finish popup opens.</param>
/// <param name="onClosedPopup">
/// Called when the popup has closed. Its parameter is an action that lets the menu continue.
/// </param>
public sealed class LiveOpsStartScreenPopupProvider(
    LiveOpsController controller,
    Action? onOpenPopup,
    Action<Action>? onClosedPopup
) : IStartScreenPopupProvider
{
    private Action? _clientCallback;

    public Action<IStartScreenPopupProvider>? RequestToShowPopup { get; set; }
    public bool IsFinishPopupShown { get; private set; }

    public void InvokeRequest() => RequestToShowPopup?.Invoke(this);

    public void ClearShownFlag() => IsFinishPopupShown = false;

    public bool IsNeedToShowPopup()
    {
        if (IsFinishPopupShown || controller.CurrentEvent is not { } current)
            return false;
        if (!current.IsEventInitialized || current.IsCustomValue(LiveOpsEventProgress.Finished))
        {
            controller.UpdateState(allowFinish: true);
            return false;
        }
        var isMissed = current.State == LiveOpsEventState.Missed;
        if (!current.CanShowFullUi && (!isMissed || current.PackagesValidation.IsValidatingResources))
            return false;
        if (
            current.CanShowFullUi
            && (!isMissed || current.IsCustomValue(LiveOpsEventProgress.BannerShown))
            && LiveOpsTimeManager.Now <= controller.GetUiFinishTime(current.Progress, current.Config.Duration)
        )
            return true;
        controller.SetEventFinished(current.Id);
        return false;
    }

    public bool ShowPopup(Action? onClose)
    {
        if (
            !IsNeedToShowPopup()
            || controller.CurrentEvent is not { } current
            || StatusOf(current.State) is not { } status
        )
            return false;
        onOpenPopup?.Invoke();
        _clientCallback = onClose;
        IsFinishPopupShown = true;
        controller.WindowsManager.Open<EventFinishedPopUpVc, EventFinishedPopUpSettings>(
            new()
            {
                FinishStatus = status,
                EventType = current.EventType,
                Callback = OnPopupClose,
            },
            isPopup: true
        );
        return true;
    }

    /// <summary>Returns how an event has ended, or null if it is still running.</summary>
    private static EventFinishStatus? StatusOf(LiveOpsEventState state) =>
        state switch
        {
            LiveOpsEventState.Won => EventFinishStatus.All,
            LiveOpsEventState.Lost => EventFinishStatus.Partially,
            LiveOpsEventState.Missed => EventFinishStatus.Nothing,
            _ => null,
        };

    private void OnPopupClose()
    {
        IsFinishPopupShown = false;
        onClosedPopup?.Invoke(() =>
        {
            var callback = _clientCallback;
            _clientCallback = null;
            callback?.Invoke();
        });
    }
}
