using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Covers the screen while something is being prepared. Takes an action that is called once when the screen closes,
/// also if the player went back.
/// </summary>
public sealed class LoadingScreen : AbstractWindowViewController, IOpen<Action?>
{
    [Authored]
    private Button _backButton = null!;
    private Action? _screenClosed;

    public override string ScreenId => "loading_screen";

    public void Open(Action? screenClosed) => _screenClosed = screenClosed;

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        _backButton.Clicked += OnBackButtonPressed;
        _manager.OnEscape = OnBackButtonPressed;
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        _backButton.Clicked -= OnBackButtonPressed;
    }

    protected override void HideLogic(Action? onComplete)
    {
        var screenClosed = _screenClosed;
        _screenClosed = null;
        // Also closes the screen if the callback throws an exception.
        World.Log.Notify(screenClosed, static closed => closed());
        base.HideLogic(onComplete);
    }

    private void OnBackButtonPressed() => _manager.Back(null);
}
