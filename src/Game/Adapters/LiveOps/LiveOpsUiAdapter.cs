using KivoChess.Core;
using KivoChess.LiveOps;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Lets live events open the game's main menu, and popups while an event is not ready.</summary>
public sealed class LiveOpsUiAdapter(IKivoUtils utils, IKivoZendesk helpDesk) : ILiveOpsUiAdapter
{
    /// <summary>Seconds until the help page opens. The popup has closed by then.</summary>
    private const float DelayAfterOpenLink = 0.2f;

    private static WindowsManager Windows => Service<WindowsManager>();

    public event Action? HideLiveOpsUi;
    public event PopupStateChanged? AppPopupStateChanged;

    /// <summary>
    /// Controller of the live events. Set by <see cref="LiveOpsWrapper"/>, because the controller is created after this
    /// object.
    /// </summary>
    public LiveOpsController LiveOpsController { get; set; } = null!;
    public bool IsLoadingScreenOpened { get; private set; }

    public void OpenStartScreen(Action leaveEvent)
    {
        utils.StatusBar = StatusBarStyle.Dark;
        Service<SceneFade>().CrossFade();
        leaveEvent();
        if (SceneHelper.CurrentScene != ProjectScenes.Menu)
            SceneHelper.LoadSceneAsync(ProjectScenes.Menu);
        else
            Windows.Open<MainMenuWindowController>();
    }

    public void CloseStartScreen()
    {
        utils.StatusBar = StatusBarStyle.Light;
        Service<SceneFade>().CrossFade();
        Windows.CloseAll();
    }

    public void OpenLoadingScreen()
    {
        IsLoadingScreenOpened = true;
        Windows.Open<LoadingScreen, Action?>(() => IsLoadingScreenOpened = false, isPopup: true);
    }

    public void ReadyToShowEvent()
    {
        if (!IsLoadingScreenOpened)
            return;
        CloseStartScreen();
        LiveOpsController.OpenLiveOpsFromBanner();
    }

    /// <summary>Closes the loading screen and shows an error if a downloaded pack of the event is damaged.</summary>
    public void OnEventChanged(LiveOpsEvent current)
    {
        if (!IsLoadingScreenOpened || !current.PackagesValidation.HasInvalidPack)
            return;
        Windows.Close<LoadingScreen>();
        OpenAlertPopup(LiveOpsAlertPopupType.SomethingWrong);
    }

    public void OpenAlertPopup(LiveOpsAlertPopupType type)
    {
        var popup = LiveOpsUiHelper.GetAlertPopupData(type, Windows, helpDesk);
        popup.Button1Data.ButtonClick = popup.BackButtonClick = Close;
        popup
            .Button2Data
            ?.ButtonClick = () =>
            {
                Close();
                RoutineManager.Instance?.InvokeAction(
                    () => helpDesk.ShowHelpCenter(0),
                    DelayAfterOpenLink,
                    isRealTime: true
                );
            };
        AppPopupStateChanged?.Invoke(true);
        Windows.Open<KivoPopupController, KivoPopupData>(popup, isPopup: true);
    }

    /// <summary>Closes the event's windows, because one of its levels starts.</summary>
    public void CloseEventUI() => HideLiveOpsUi?.Invoke();

    private void Close()
    {
        Windows.Back();
        AppPopupStateChanged?.Invoke(false);
    }
}
