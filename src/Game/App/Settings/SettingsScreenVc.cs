/*
 * Shows the settings window, writes toggle changes straight to the user profile and reports the
 * player's actions to analytics. OnInit fetches the services that everything else relies on. Each
 * time the window is shown, ShowLogic refreshes the toggles, the help desk entry and the privacy
 * text, and the last two steps also run again on events while the window is subscribed.
 * OnSubscribe and OnUnsubscribe mirror each other, so a handler added in one has to be removed in
 * the other.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// The player's settings, with buttons for help, privacy and information about the game. Opens over the menu and over a
/// game.
/// </summary>
public sealed class SettingsScreenVc : AbstractWindowViewController
{
    /// <summary>The default theme of the help desk.</summary>
    private const int DefaultHelpDeskThemeId = 0;

    [Authored]
    private KivoToggle _autolockToggle = null!;

    [Authored]
    private KivoToggle _toggleConfirmMove = null!;

    [Authored]
    private Button _helpButton = null!;

    [Authored]
    private Button _zendeskNewMessageButton = null!;

    [Authored]
    private Button _aboutGameButton = null!;

    [Authored]
    private Button _setUpTheBoardButton = null!;

    [Authored]
    private Button _privacyPreferencesButton = null!;

    [Authored]
    private Button _privacyRightsButton = null!;

    [Authored]
    private LocalizedRichTextField _privacyPreferencesText = null!;

    [Authored]
    private List<Button> _doneButton = [];

    /// <summary>Objects that are hidden until the player gets the first message from the help desk.</summary>
    [Authored]
    private Node[] _newMessageDependentObjects = [];

    private UserProfileManager _userProfile = null!;
    private KivoZendesk _zendesk = null!;
    private IKivoAppController _appController = null!;
    private KivoChessAnalytics _analytics = null!;
    /// <summary>
    /// Read again each time the window is shown; it decides under which screen the actions are
    /// reported.
    /// </summary>
    private bool _isMenu;

    public override string ScreenId => Constants.ScreenId.Settings;

    protected override void OnInit()
    {
        base.OnInit();
        _userProfile = Service<UserProfileManager>();
        _zendesk = Service<KivoZendesk>();
        _appController = Service<IKivoAppController>();
        _analytics = Service<KivoChessAnalytics>();
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        _isMenu = SceneHelper.CurrentScene == ProjectScenes.Menu;
        if (_zendesk.IsInitialized)
            _zendesk.RequestUnreadMessagesCount();
        // This window only ever turns the flag on, so a message count that falls back to zero does
        // not hide the help desk entry again.
        if (!_userProfile.IsShowNewMessageButton && _zendesk.MessagesCount != 0)
            _userProfile.IsShowNewMessageButton = true;
        // Has to come after the flag is updated, because it reads the flag to show or hide the
        // help desk objects.
        ShowSettings();
        CheckUSRegion();
        _analytics.TrySendGSettingsDisplay();
    }

    /// <summary>
    /// Copies the profile's values into the controls. It also runs when the user data is cleared,
    /// so that an open window does not keep showing the old values.
    /// </summary>
    private void ShowSettings()
    {
        foreach (var node in _newMessageDependentObjects)
            node.Active = _userProfile.IsShowNewMessageButton;
        _autolockToggle.SetStartValue(_userProfile.IsAutolock);
        _toggleConfirmMove.SetStartValue(_userProfile.IsMoveConfirmActive);
    }

    protected override void OnSubscribe()
    {
        // Gives the escape action the same effect as the done buttons. This is an assignment, so
        // it replaces any handler set before.
        _manager.OnEscape = OnDoneButton;
        _autolockToggle.Subscribe(OnAutolockToggle);
        _toggleConfirmMove.Subscribe(OnConfirmMoveToggle);
        _helpButton.Clicked += OnHelpButton;
        _zendeskNewMessageButton.Clicked += OnNewMessageButton;
        _aboutGameButton.Clicked += OnAboutGameButton;
        _setUpTheBoardButton.Clicked += OnSetUpTheBoardButton;
        // The controller's own methods are attached directly. Removing them later works because
        // delegates with the same target and method are equal, so the controller field must not
        // change in between.
        _privacyPreferencesButton.Clicked += _appController.ShowPrivacyPreferences;
        _privacyRightsButton.Clicked += _appController.ShowPrivacyRights;
        _appController.EngineFocusChanged += OnEngineFocusChanged;
        _userProfile.UserDataCleared += ShowSettings; // the player can delete the data on a page above this one
        foreach (var button in _doneButton)
            button.Clicked += OnDoneButton;
    }

    protected override void OnUnsubscribe()
    {
        _manager.OnEscape = null;
        _autolockToggle.Unsubscribe();
        _toggleConfirmMove.Unsubscribe();
        _helpButton.Clicked -= OnHelpButton;
        _zendeskNewMessageButton.Clicked -= OnNewMessageButton;
        _aboutGameButton.Clicked -= OnAboutGameButton;
        _setUpTheBoardButton.Clicked -= OnSetUpTheBoardButton;
        _privacyPreferencesButton.Clicked -= _appController.ShowPrivacyPreferences;
        _privacyRightsButton.Clicked -= _appController.ShowPrivacyRights;
        _appController.EngineFocusChanged -= OnEngineFocusChanged;
        _userProfile.UserDataCleared -= ShowSettings;
        foreach (var button in _doneButton)
            button.Clicked -= OnDoneButton;
        // A running game learns about the move confirmation setting here, when the window
        // unsubscribes, and not at the moment the toggle changes. Without a game controller, as
        // can be the case over the menu, there is nothing to update.
        if (ProjectContext.TryGetInstance<GameController>(out var game))
            game.UpdateConfirm();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The services are still null if the window is destroyed before OnInit, hence the null
        // checks. Removing a handler that OnUnsubscribe has already removed does nothing, while
        // one left behind would keep this window in memory and could still be called.
        _appController?.EngineFocusChanged -= OnEngineFocusChanged;
        _userProfile?.UserDataCleared -= ShowSettings;
    }

    private void OnAutolockToggle(bool isOn)
    {
        _userProfile.IsAutolock = isOn;
        SendAction(EventScreenActions.GetAutolockAction(isOn));
    }

    private void OnConfirmMoveToggle(bool isActive)
    {
        _userProfile.IsMoveConfirmActive = isActive;
        SendAction(EventScreenActions.GetConfirmMoveAction(isActive));
    }

    private void OnHelpButton()
    {
        // The help center opens only once the help desk is initialized, but the click is reported
        // either way.
        if (_zendesk.IsInitialized)
            _zendesk.ShowHelpCenter(DefaultHelpDeskThemeId);
        SendAction(EventScreenActions.Help);
    }

    private void OnNewMessageButton()
    {
        if (_zendesk.IsInitialized)
            _zendesk.ShowUserTickets(DefaultHelpDeskThemeId);
    }

    private void OnAboutGameButton()
    {
        _analytics.SendAppSettingsAboutClick();
        SendAction(EventScreenActions.About);
        _manager.Open<AboutWindowController>(SheetOrPage.NextPageTransition);
    }

    private void OnSetUpTheBoardButton()
    {
        SendAction(EventScreenActions.SetUpTheBoard);
        _manager.Open<SetUpTheBoardScreenVc, bool>(false, SheetOrPage.NextPageTransition);
    }

    /// <summary>
    /// Shared by the escape action and all done buttons, so each way out closes with the same
    /// transition.
    /// </summary>
    private void OnDoneButton() => _manager.Back(SheetOrPage.CloseTransition);

    /// <summary>
    /// Checks the region again, because the player may have travelled or changed it in the system's settings.
    /// </summary>
    private void OnEngineFocusChanged(bool hasFocus)
    {
        // Focus changes arrive in both directions; only the return to the game matters here.
        if (hasFocus)
            CheckUSRegion();
    }

    /// <summary>
    /// The text depends only on whether the region is US_CA; all other regions share the second
    /// key.
    /// </summary>
    private void CheckUSRegion() =>
        _privacyPreferencesText.KeyProperty = KivoChessLocalKeys.Settings.GetPrivacyPreferencesKey(
            _appController.GetRegion() == KivoRegion.US_CA
        );

    /// <summary>
    /// Reports the action under the screen that lies below the settings, the menu or the game, and
    /// not under the settings' own id.
    /// </summary>
    private void SendAction(string action) =>
        _analytics.SendGSettingsAction(action, _isMenu ? Constants.ScreenId.MainScreen : Constants.ScreenId.GameScreen);
}
