using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// The "Continue" button, which covers the buttons below the board while the player reads an explanation.
/// </summary>
public sealed class TutorialContinueButton : Component, IDisposable
{
    [Authored]
    private Button _button = null!;

    public void Init(TutorialController controller, GameScreenVc screen)
    {
        Node.Get<LessonPlace>()!.Follow(screen.ButtonsRect);
        _button.Clicked += controller.ProcessContinueButtonClick;
    }

    public void Show() => Node.Active = true;

    public void Hide() => Node.Active = false;

    public void Dispose() => _button.RemoveClickListeners();
}
