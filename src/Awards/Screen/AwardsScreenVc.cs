/*
 * Hosts the awards content in a window and passes showing, hiding, subscription, rotation and
 * language changes on to it. Open stores the settings that later decide which button is visible
 * and how the screen closes. The content's callback and the escape action both lead to OnDone.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>The screen with the player's awards.</summary>
public sealed class AwardsScreenVc : AbstractWindowViewController, IOpen<AwardsScreenData>
{
    [Authored]
    private Node _backButton = null!;

    [Authored]
    private Node _doneButton = null!;

    [Authored]
    private AwardsWindowContent _awardsWindowContent = null!;

    private AwardsScreenData _data = new();

    public override string ScreenId => "awards_screen";

    /// <summary>
    /// Null resets the settings to their defaults, so those of an earlier opening do not remain.
    /// </summary>
    public void Open(AwardsScreenData? value) => _data = value ?? new();

    /// <summary>
    /// AwardsManager.Instance has to be set before this runs, since the content receives it here.
    /// </summary>
    protected override void OnInit() =>
        _awardsWindowContent.OnInit(new AwardsWindowContentData(AwardsManager.Instance!, OnDone));

    protected override void ShowLogic(Action? onComplete)
    {
        _backButton.Active = _data.IsBackButtonType;
        _doneButton.Active = !_data.IsBackButtonType;
        base.ShowLogic(null); // first, because the content needs the size of the screen
        _awardsWindowContent.ShowLogic();
        // Invoked here and not by the base class, so that the caller is notified only after the
        // content is shown.
        onComplete?.Invoke();
    }

    protected override void HideLogic(Action? onComplete)
    {
        _awardsWindowContent.HideLogic();
        base.HideLogic(onComplete);
    }

    protected override void OnSubscribe()
    {
        _awardsWindowContent.OnSubscribe();
        _manager.OnEscape = OnDone;
    }

    protected override void OnUnsubscribe()
    {
        _awardsWindowContent.OnUnsubscribe();
        // Detaches the screen, so that escape no longer calls OnDone once it is unsubscribed.
        _manager.OnEscape = null;
    }

    protected override void OnUnload() => _awardsWindowContent.OnUnload();

    protected override void OnOrientationChanged(KivoScreenOrientation orientation)
    {
        base.OnOrientationChanged(orientation);
        _awardsWindowContent.OnOrientationChanged();
    }

    /// <summary>Updates the texts. Also called when the player changes the language while the screen is open.</summary>
    protected override void ApplyLocalization(string languageCode)
    {
        base.ApplyLocalization(languageCode);
        _awardsWindowContent.Refresh();
    }

    private void OnDone()
    {
        // Comes before Back, so that the content is told before the closing transition is
        // requested.
        _awardsWindowContent.BeforeHideWithTransition();
        _manager.Back(_data.CloseTransition ?? SheetOrPage.CloseTransition);
    }
}
