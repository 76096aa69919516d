/*
 * Draws one difficulty's button from the player's progress. The window's view calls SetUnlocked
 * each time the window shows, so a difficulty unlocked in between appears open.
 */
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>A button for one difficulty. While it is locked, it shows how to unlock it.</summary>
public sealed class DifficultySelectWindowButtonView : Component
{
    [Authored]
    private LocalizedRichTextField _mainText = null!;

    [Authored]
    private LocalizedRichTextField _unlockText = null!;

    [Authored]
    private Node _lockImage = null!;

    [Authored]
    private Button _button = null!;

    [Authored]
    public DifficultyType Difficulty { get; private set; }

    [Authored]
    public KivoButton KivoButton { get; private set; } = null!;

    public void SetUnlocked(ProgressProvider progressProvider)
    {
        var unlocked = progressProvider.IsDifficultyUnlocked(Difficulty);
        _button.Interactable = unlocked;
        // The lock picture and the unlock text share one value, the opposite of Interactable. Both
        // text keys are set in either state, so nothing is left over from an earlier call.
        _lockImage.Active = _unlockText.Node.Active = !unlocked;
        _mainText.KeyProperty = KivoChessLocalKeys.Difficulties.GetKeyForDifficulty(Difficulty);
        _unlockText.KeyProperty = KivoChessLocalKeys.DifficultySelectWindow.GetReqKeyForDifficulty(Difficulty);
    }
}
