/*
 * Hosts the tester panels in one window. OnInit decides which of them are visible and fills them,
 * while OnSubscribe and OnUnsubscribe attach and detach the same handlers in pairs. The button and
 * Escape both lead to Close, but Escape goes through Back first.
 */
using KivoChess.Awards;
using KivoChess.Engine;
using KivoChess.Tournaments;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Panels with which testers try out awards, tournaments and languages. Panels for features that the player does not
/// have are hidden.
/// </summary>
public sealed class TestersScreenVc : AbstractWindowViewController
{
    [Authored]
    private Button _doneButton = null!;

    [Authored]
    private AwardsEdmWindow _awards = null!;

    [Authored]
    private AwardsEdmCreateEventAward _newAward = null!;

    [Authored]
    private TournamentsEdmWindow _tournaments = null!;

    [Authored]
    private SettingsDebug _languages = null!;

    public override string ScreenId => "testers";

    protected override void OnInit()
    {
        base.OnInit();
        _awards.Node.Active = AwardsManager.Instance is not null;
        _tournaments.Node.Active = TournamentsController.Instance is not null;
        if (TournamentsController.Instance is { } tournaments)
            _tournaments.SetData(tournaments.Data);
        _languages.Init();
    }

    protected override void OnSubscribe()
    {
        _manager.OnEscape = Back;
        _doneButton.Clicked += Close;
        _languages.Subscribe();
    }

    protected override void OnUnsubscribe()
    {
        // OnEscape holds an assigned handler, not an added one, so it is set to null here;
        // otherwise Escape would still call Back of this window.
        _manager.OnEscape = null;
        _doneButton.Clicked -= Close;
        _languages.Unsubscribe();
    }

    /// <summary>
    /// While the form for a new award is active, Escape is handed to that form instead of closing
    /// the whole window.
    /// </summary>
    private void Back()
    {
        if (_newAward.Node.Active)
            _newAward.OnBack();
        else
            Close();
    }

    private void Close() => _manager.Back(SheetOrPage.CloseTransition);
}
