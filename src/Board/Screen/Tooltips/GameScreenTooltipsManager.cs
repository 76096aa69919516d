/*
 * Init copies both templates under this node and subscribes to three events, which from then on
 * decide when a tooltip appears and where the node stands among its siblings. The tooltips close
 * themselves; only the back key passes through here. OnEscape needs the copies, so Init must come
 * first.
 */
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>
/// Creates and shows the two tooltips of the game screen: about a king in check, and about the board aids.
/// </summary>
public sealed class GameScreenTooltipsManager : Component
{
    [Authored]
    private Asset<CheckKingTooltip> _checkKingTemplate;

    [Authored]
    private Asset<HintsReminderTooltip> _hintsReminderTemplate;

    private IWindowsManager _windowsManager = null!;
    private KivoChessGameGUI _kivoChessGameGUI = null!;
    private HintsReminder _hintsReminder = null!;
    private CheckKingTooltip _checkKingTooltip = null!;
    private HintsReminderTooltip _hintsReminderTooltip = null!;

    public void Init(KivoChessGameGUI board, IWindowsManager windowsManager)
    {
        _kivoChessGameGUI = board;
        _windowsManager = windowsManager;
        _hintsReminder = Service<HintsReminder>();
        _checkKingTooltip = _checkKingTemplate.Value.Copy(Node);
        _hintsReminderTooltip = _hintsReminderTemplate.Value.Copy(Node);
        // A copy must start inactive, because TryOnEscape takes an active, unanimated tooltip for
        // a visible one and would use up the back key.
        _checkKingTooltip.Node.Active = _hintsReminderTooltip.Node.Active = false;

        windowsManager.OpenWindow += OnOpenWindow;
        board.OnShowKingTooltip += OnShowKingTooltip;
        _hintsReminder.OnShowTooltip += OnShowHintsReminderTooltip;
    }

    /// <summary>Closes a visible tooltip with the back key. Returns false if there is none.</summary>
    public bool OnEscape() => _hintsReminderTooltip.TryOnEscape() || _checkKingTooltip.TryOnEscape();

    protected override void OnDestroyed()
    {
        // Still null if Init has not run, and then there are no subscriptions to remove.
        if (_windowsManager is null)
            return;
        _windowsManager.OpenWindow -= OnOpenWindow;
        _kivoChessGameGUI.OnShowKingTooltip -= OnShowKingTooltip;
        _hintsReminder.OnShowTooltip -= OnShowHintsReminderTooltip;
    }

    private void OnShowKingTooltip(ChessSquare square, bool check) => _checkKingTooltip.ShowAnimated(square, check);

    private void OnShowHintsReminderTooltip() => _hintsReminderTooltip.ShowAnimated();

    private void OnOpenWindow(IWindowController window)
    {
        // Places the tooltips directly after the game screen, for example at index 4 if the screen
        // is at 3. Other windows leave the order unchanged.
        if (window is GameScreenVc screen)
            Node.Index = screen.Node.Index + 1;
    }
}
