/*
 * Extends the text card with two buttons whose clicks run the callbacks that TutorialToastRoot
 * passes in its Init, while showing and hiding stay in the base class.
 */
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>The card that offers to open the board options.</summary>
public sealed class TutorialToastSetUpTheBoard : TutorialToast
{
    [Authored]
    private Button _setUpTheBoardButton = null!;

    [Authored]
    private Button _laterButton = null!;

    public void Subscribe(Action setUpTheBoard, Action later)
    {
        _setUpTheBoardButton.Clicked += setUpTheBoard;
        _laterButton.Clicked += later;
    }

    /// <summary>
    /// Needs no arguments, because the lambdas given to Subscribe are not kept anywhere.
    /// </summary>
    public void Unsubscribe()
    {
        _setUpTheBoardButton.RemoveClickListeners();
        _laterButton.RemoveClickListeners();
    }
}
