using System.Globalization;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Undoes the player's last move and the opponent's reply. Offers more undoes when none are left.</summary>
public sealed class UndoButton : Component
{
    private const float DisabledOpacity = 0.4f;

    /// <summary>Duration of the change between enabled and disabled. A sudden change in every turn would flicker.</summary>
    private const float FadeSeconds = 0.3f;

    [Authored]
    private Button _button = null!;

    [Authored]
    private Label _count = null!;

    /// <summary>Number of undoes that are left.</summary>
    [Authored]
    private Node _counter = null!;

    /// <summary>Icon that replaces the number when no undoes are left.</summary>
    [Authored]
    private Node _ad = null!;

    private KivoChessGameGUI _board = null!;
    private GameInputManager _input = null!;
    private IUndoCountProvider _undoCountProvider = null!;

    public Button Button => _button;

    private Group Group => field ??= Node.Get<Group>()!;

    /// <summary>Whether the tutorial has disabled the button.</summary>
    public bool IsDisabledByTutorial { get; set; }

    public void Init(KivoChessGameGUI board, GameInputManager input, IUndoCountProvider undoCountProvider)
    {
        _board = board;
        _input = input;
        _undoCountProvider = undoCountProvider;
        SetUndoCount(undoCountProvider.UndoCount);
        undoCountProvider.UndoesCountChanged += SetUndoCount;
        _button.Clicked += OnClick;
    }

    protected override void OnDestroyed()
    {
        if (_undoCountProvider is not null)
            _undoCountProvider.UndoesCountChanged -= SetUndoCount;
    }

    /// <summary>
    /// Updates whether the button can be clicked, and whether there is a move to undo. Called in every frame.
    /// </summary>
    public void Refresh(bool isLocked)
    {
        _button.Interactable = !isLocked;
        _button.IgnoresClicks = _board is { HasGameStarted: true } && !HasEffect;
        var looksDisabled = IsDisabledByTutorial || ScreenUtils.IsTablet && (_button.IgnoresClicks || isLocked);
        var step = World.Clock.Delta * (1 - DisabledOpacity) / FadeSeconds;
        Group.Opacity = looksDisabled
            ? MathF.Max(DisabledOpacity, Group.Opacity - step)
            : MathF.Min(1, Group.Opacity + step);
    }

    /// <summary>
    /// Whether there is a move to undo. On a phone, more undoes are also offered without one.
    /// </summary>
    private bool HasEffect =>
        _board.State.Round.PairedMovesCount > 0 || !ScreenUtils.IsTablet && _undoCountProvider.UndoCount <= 0;

    private void SetUndoCount(int count)
    {
        _count.Text = count.ToString(CultureInfo.InvariantCulture);
        _counter.Active = count > 0;
        _ad.Active = count <= 0;
    }

    private void OnClick()
    {
        if (_input.State is GameInputState.Blocked or GameInputState.PieceMovement)
            return;
        _board.ReturnPieceToOriginalPosition();
        _input.ResetToIdle();
        if (_undoCountProvider.UndoCount > 0)
            Undo();
        else if (HasEffect)
            _undoCountProvider.GetMoreUndoes();
    }

    private void Undo()
    {
        var round = _board.State.Round;
        if (round.PairedMovesCount == 0 || _board.UndoButton() is null)
            return;
        _board.UndoButton();
        _board.ShowWarnings();
        _board.UpdateSorting();
        round.UndoCount++;
        _board.SaveGame();
        _undoCountProvider.UseUndo();
    }
}
