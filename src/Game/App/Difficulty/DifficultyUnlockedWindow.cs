/*
 * Gives each step of the path its state from a single value, the difficulty just unlocked, and
 * passes the two answers, continue or later, to the controller.
 */
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Shows the difficulties as steps of a path, with the one that the player has just unlocked.</summary>
public sealed class DifficultyUnlockedWindow : AbstractWindowView
{
    [Authored]
    private LocalizedRichTextField _context = null!;

    [Authored]
    private KivoButton _continueButton = null!;

    [Authored]
    private KivoButton _laterButton = null!;

    [Authored]
    private DifficultyUnlockedWindowItem[] _items = [];

    public void SetDifficultyUnlocked(DifficultyType unlocked)
    {
        foreach (var item in _items)
            item.SetState(GetState(item.Difficulty, unlocked));
        // The text depends on the unlocked difficulty too, so it is set together with the steps.
        _context.KeyProperty = KivoChessLocalKeys.DifficultySelectWindow.GetUnlockedKey(unlocked);
    }

    public void Subscribe(Action onContinue, Action onLater)
    {
        _continueButton.Subscribe(onContinue);
        _laterButton.Subscribe(onLater);
    }

    protected override void OnUnsubscribe()
    {
        _continueButton.UnsubscribeAll();
        _laterButton.UnsubscribeAll();
    }

    /// <summary>
    /// Relies on the numeric order of DifficultyType. If the value 2 was just unlocked, 0 and 1 are
    /// Available, 2 is Unlocked and 3 is Locked. Reordering the enum would change the path shown
    /// here.
    /// </summary>
    private static DifficultyUnlockedWindowItem.State GetState(DifficultyType item, DifficultyType unlocked) =>
        item == unlocked ? DifficultyUnlockedWindowItem.State.Unlocked
        : item < unlocked ? DifficultyUnlockedWindowItem.State.Available
        : DifficultyUnlockedWindowItem.State.Locked;
}
