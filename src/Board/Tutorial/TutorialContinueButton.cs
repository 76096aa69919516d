using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// The "Continue" button, which covers the buttons below the board while the player reads an explanation.
/// </summary>
public sealed class TutorialContinueButton : Component, IDisposable
{
    private const float ConfirmButtonRadius = 26;

    [Authored]
    private Button _button = null!;

    [Authored]
    private Image _surface = null!;

    public void Init(TutorialController controller, GameScreenVc screen)
    {
        Node.Get<LessonPlace>()!.Follow(screen.ButtonsRect);
        if (ScreenUtils.IsTablet) // there it has the size of the buttons that it covers, and also gets their shape
        {
            _button.Box.FillParent();
            _surface.Radius = ConfirmButtonRadius;
        }
        _button.Clicked += controller.ProcessContinueButtonClick;
    }

    public void Show() => Node.Active = true;

    public void Hide() => Node.Active = false;

    public void Dispose() => _button.RemoveClickListeners();
}
