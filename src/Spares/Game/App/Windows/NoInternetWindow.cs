/*
 * Shows a window whose single button goes back; the view takes the controller itself and
 * subscribes its OnOkButton method, which is internal so that the view can reach it.
 */
using KivoChess.Engine;
using KivoChess.GameServices;
using KivoChess.Ui;

namespace KivoChess.Game;

public sealed class NoInternetWindowController : AbstractWindowController<NoInternetWindowView>
{
    public override string ScreenId => Constants.ScreenId.NoInternet;

    protected override void OnSubscribe() => _view.Subscribe(this);

    internal void OnOkButton() => _manager.Back();
}

public sealed class NoInternetWindowView : AbstractWindowView
{
    [Authored]
    private KivoButton _okButton = null!;

    public void Subscribe(NoInternetWindowController controller) => _okButton.Subscribe(controller.OnOkButton);

    protected override void OnUnsubscribe() => _okButton.UnsubscribeAll();
}
