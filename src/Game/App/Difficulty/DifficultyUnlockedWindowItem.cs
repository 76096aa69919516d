/*
 * Shows one of three nodes according to the state that the window works out from this item's
 * Difficulty.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>One difficulty on the path.</summary>
public sealed class DifficultyUnlockedWindowItem : Component
{
    public enum State
    {
        /// <summary>
        /// Matches none of the three comparisons in SetState, so it hides all three nodes.
        /// </summary>
        None,
        Available,
        Unlocked,
        Locked,
    }

    [Authored]
    private Node _availableState = null!;

    [Authored]
    private Node _unlockedState = null!;

    [Authored]
    private Node _lockedState = null!;

    [Authored]
    public DifficultyType Difficulty { get; private set; }

    public void SetState(State state)
    {
        // Every node is set on each call, so the state before does not matter.
        _availableState.Active = state == State.Available;
        _unlockedState.Active = state == State.Unlocked;
        _lockedState.Active = state == State.Locked;
    }
}
