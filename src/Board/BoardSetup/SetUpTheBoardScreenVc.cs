/*
 * Connects each switch to one flag of the HintVisualState that HintVisualDataProvider holds.
 * OnInit builds the table of switches and flags, ShowLogic copies the stored flags to the
 * switches, and OnSubscribe starts to listen. A tap then goes through OnToggle, which writes the
 * flag, reports it to the analytics and may switch a related aid. The preview listens to the
 * provider and not to the switches, so a new aid needs a flag and an entry in the table, but no
 * call to the preview.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>The board options: twelve switches for the board aids, below a preview that shows their effect.</summary>
public sealed class SetUpTheBoardScreenVc : AbstractWindowViewController, IOpen<bool>
{
    /// <summary>
    /// Number of windows that the "Done" button closes: this one and the window from which it was opened.
    /// </summary>
    private const int WindowsClosedByDone = 2;

    [Authored]
    private Button _backButton = null!;

    [Authored]
    private List<Button> _doneButtons = [];

    [Authored]
    private BoardPreview _boardPreview = null!;

    [Authored]
    private KivoToggle _possibleMovesToggle = null!;

    [Authored]
    private KivoToggle _lastMoveToggle = null!;

    [Authored]
    private KivoToggle _currentAttacksToggle = null!;

    [Authored]
    private KivoToggle _movesWithAttackCapabilityToggle = null!;

    [Authored]
    private KivoToggle _attackCapabilityDirectionsToggle = null!;

    [Authored]
    private KivoToggle _attackCapabilityTargetsToggle = null!;

    [Authored]
    private KivoToggle _currentThreatsToggle = null!;

    [Authored]
    private KivoToggle _currentThreatDirectionsToggle = null!;

    [Authored]
    private KivoToggle _currentThreateningPiecesToggle = null!;

    [Authored]
    private KivoToggle _movesUnderThreatToggle = null!;

    [Authored]
    private KivoToggle _threatDirectionsToggle = null!;

    [Authored]
    private KivoToggle _threateningPiecesToggle = null!;

    /// <summary>
    /// The order does not matter, because entries are found by their flag. Empty until OnInit, so
    /// showing or subscribing earlier would reach no switch.
    /// </summary>
    private (KivoToggle Toggle, HintVisualState Flag)[] _toggles = [];
    private HintVisualDataProvider _hintVisualDataProvider = null!;
    private KivoChessAnalytics _analytics = null!;
    private bool _hideBackButton;

    public override string ScreenId => "set_up_the_board";

    /// <param name="value">
    /// Whether to hide the button that leads back to the settings, because this window was opened from a game.
    /// </param>
    public void Open(bool value)
    {
        // Kept because OnBackButton also depends on it: Escape still works while the button is
        // hidden.
        _hideBackButton = value;
        _backButton.Node.Active = !value;
    }

    protected override void OnInit()
    {
        base.OnInit();
        _hintVisualDataProvider = Service<HintVisualDataProvider>();
        _analytics = Service<KivoChessAnalytics>();
        _boardPreview.Init(_hintVisualDataProvider);
        _toggles =
        [
            (_possibleMovesToggle, HintVisualState.PossibleMoves),
            (_lastMoveToggle, HintVisualState.LastMove),
            (_currentAttacksToggle, HintVisualState.CurrentAttacks),
            (_movesWithAttackCapabilityToggle, HintVisualState.MovesWithAttackCapability),
            (_attackCapabilityDirectionsToggle, HintVisualState.AttackCapabilityDirections),
            (_attackCapabilityTargetsToggle, HintVisualState.AttackCapabilityTargets),
            (_currentThreatsToggle, HintVisualState.CurrentThreats),
            (_currentThreatDirectionsToggle, HintVisualState.CurrentThreatDirections),
            (_currentThreateningPiecesToggle, HintVisualState.CurrentThreateningPieces),
            (_movesUnderThreatToggle, HintVisualState.MovesUnderThreat),
            (_threatDirectionsToggle, HintVisualState.ThreatDirections),
            (_threateningPiecesToggle, HintVisualState.ThreateningPieces),
        ];
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        // Reads the flags at each showing, so the switches also match changes made while the
        // window was closed.
        foreach (var (toggle, flag) in _toggles)
            toggle.SetStartValue(IsOn(flag));
        _analytics.SendGScreen(ScreenId);
    }

    protected override void OnSubscribe()
    {
        // This is an assignment, not an added handler: it replaces any earlier Escape action, and
        // OnUnsubscribe leaves none behind.
        _manager.OnEscape = OnBackButton;
        _backButton.Clicked += OnBackButton;
        foreach (var button in _doneButtons)
            button.Clicked += OnDoneButton;
        // Each handler captures the flag of its own switch, so that all of them can share
        // OnToggle.
        foreach (var (toggle, flag) in _toggles)
            toggle.Subscribe(state => OnToggle(state, flag));
        _boardPreview.Subscribe();
    }

    protected override void OnUnsubscribe()
    {
        _manager.OnEscape = null;
        _backButton.Clicked -= OnBackButton;
        foreach (var button in _doneButtons)
            button.Clicked -= OnDoneButton;
        foreach (var (toggle, _) in _toggles)
            toggle.Unsubscribe();
        _boardPreview.Unsubscribe();
    }

    /// <summary>
    /// Switches a board aid on or off. Also switches a related board aid if one of the two does not work without the
    /// other.
    /// </summary>
    private void OnToggle(bool state, HintVisualState flag)
    {
        SwitchAid(state, flag);
        // An arrow needs the symbol to which it belongs. Switching the symbol off therefore
        // switches its arrows off, and switching the arrows on switches the symbol on. The other
        // two directions change nothing else: with both on, switching CurrentThreats off clears
        // CurrentThreatDirections too, and switching CurrentThreats on again does not bring the
        // arrows back.
        switch (flag, state)
        {
            case (HintVisualState.CurrentThreats, false):
                SwitchRelatedAid(HintVisualState.CurrentThreatDirections, false);
                break;
            case (HintVisualState.CurrentThreatDirections, true):
                SwitchRelatedAid(HintVisualState.CurrentThreats, true);
                break;
            case (HintVisualState.MovesUnderThreat, false):
                SwitchRelatedAid(HintVisualState.ThreatDirections, false);
                break;
            case (HintVisualState.ThreatDirections, true):
                SwitchRelatedAid(HintVisualState.MovesUnderThreat, true);
                break;
        }
    }

    /// <summary>
    /// Switches a related board aid. Sets the state of its switch directly, because a switch ignores taps while its
    /// handle moves.
    /// </summary>
    private void SwitchRelatedAid(HintVisualState flag, bool state)
    {
        // Without this check, an aid that already has the wanted state would be reported to the
        // analytics as a change.
        if (IsOn(flag) == state)
            return;
        // The flag must be in _toggles. Otherwise Find returns an empty entry and its null Toggle
        // throws.
        Array.Find(_toggles, entry => entry.Flag == flag).Toggle.State = state;
        // Calls SwitchAid and not OnToggle, so a related aid does not trigger further rules.
        SwitchAid(state, flag);
    }

    private void SwitchAid(bool state, HintVisualState flag)
    {
        SetHintVisualStateValue(state, flag);
        SendScreenAction(state, flag);
    }

    private void SetHintVisualStateValue(bool state, HintVisualState flag)
    {
        // Changes only the bits of this flag and keeps the other aids as they are.
        if (state)
            _hintVisualDataProvider.HintVisualState |= flag;
        else
            _hintVisualDataProvider.HintVisualState &= ~flag;
    }

    private void SendScreenAction(bool state, HintVisualState flag) =>
        _analytics.SendGScreenAction(ScreenId, EventScreenActions.GetToggleAction(state, flag));

    /// <summary>
    /// True as soon as one bit matches, so this is exact only for flags with a single bit.
    /// </summary>
    private bool IsOn(HintVisualState flag) => (_hintVisualDataProvider.HintVisualState & flag) != 0;

    /// <summary>
    /// With the back button hidden, there is no settings page to return to, so the window closes
    /// instead of turning back a page.
    /// </summary>
    private void OnBackButton() =>
        _manager.Back(_hideBackButton ? SheetOrPage.CloseTransition : SheetOrPage.PreviousPageTransition);

    private void OnDoneButton() => _manager.Back(WindowsClosedByDone, SheetOrPage.CloseTransition);
}
