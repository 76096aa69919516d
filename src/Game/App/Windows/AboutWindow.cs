using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Shows the name and version of the game, and links to its maker's pages. Opens over the settings.</summary>
public sealed class AboutWindowController : AbstractWindowController<AboutWindowView>
{
    /// <summary>Number of windows that the "Done" button closes: this one and the settings.</summary>
    private const int WindowsClosedByDone = 2;

    public override string ScreenId => Constants.ScreenId.About;

    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        _view.SetVersionText(World.Current.Options.AppVersion);
        base.OnShow(playAnimation, onComplete);
    }

    protected override void OnSubscribe()
    {
        _manager.OnEscape = OnBackButton;
        _view.Subscribe(this);
    }

    protected override void OnUnsubscribe()
    {
        _manager.OnEscape = null;
        base.OnUnsubscribe();
    }

    internal void OnDoneButton() => _manager.Back(WindowsClosedByDone, SheetOrPage.CloseTransition);

    internal void OnBackButton() => _manager.Back(SheetOrPage.PreviousPageTransition);
}

public sealed class AboutWindowView : AbstractWindowView
{
    [Authored]
    private AboutContent _aboutContent = null!;

    public void Subscribe(AboutWindowController controller) => _aboutContent.OnSubscribe(controller);

    public void SetVersionText(string version) => _aboutContent.SetText(version);

    protected override void OnUnsubscribe() => _aboutContent.OnUnsubscribe();
}
