/*
 * Runs a loading screen whose id, sorting order and callbacks come from a data object. Open stores
 * that object, and subscribing connects both the view's button and the escape key to one handler.
 * The handler goes back if the data allows it and then informs the caller, while hiding the screen
 * invokes OnClose.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <param name="onBackButtonClick">Called when the player taps the back button.</param>
/// <param name="onClose">Called whenever the screen is hidden.</param>
/// <param name="needBackInvokeOnBackButtonClick">Whether the back button also closes the screen.</param>
public sealed class KivoLoadingScreenData(
    Action? onBackButtonClick,
    Action? onClose,
    bool overrideSorting = false,
    int sortingOrder = 0,
    string screenId = KivoLoadingScreenData.DefaultScreenId,
    bool needBackInvokeOnBackButtonClick = true
)
{
    public const string DefaultScreenId = "kivo_loading_screen";

    public Action? OnBackButtonClick { get; set; } = onBackButtonClick;
    public Action? OnClose { get; set; } = onClose;
    public bool OverrideSorting { get; set; } = overrideSorting;
    public int SortingOrder { get; set; } = sortingOrder;
    public string ScreenId { get; set; } = screenId;
    public bool NeedBackInvokeOnBackButtonClick { get; set; } = needBackInvokeOnBackButtonClick;
}

/// <summary>A loading screen with its own screen id, sorting order and back button.</summary>
public sealed class KivoLoadingScreenController
    : AbstractWindowController<KivoLoadingScreenView>,
        IOpen<KivoLoadingScreenData>
{
    private KivoLoadingScreenData? _data;

    /// <summary>
    /// The default id applies until Open has supplied the data.
    /// </summary>
    public override string ScreenId => _data?.ScreenId ?? KivoLoadingScreenData.DefaultScreenId;

    public void Open(KivoLoadingScreenData data)
    {
        _data = data;
        // Without the override, the canvas keeps the order it already has.
        if (data.OverrideSorting)
            _view.SetSorting(data.SortingOrder);
    }

    protected override void OnSubscribe()
    {
        _view.OnSubscribe(OnBackButtonPressed);
        _manager.OnEscape = OnBackButtonPressed;
    }

    protected override void OnUnsubscribe()
    {
        // Only the escape handler is cleared here, because the view removes the listeners of its
        // button itself.
        _manager.OnEscape = null;
        base.OnUnsubscribe();
    }

    protected override void OnHide(bool playAnimation, Action onComplete)
    {
        base.OnHide(playAnimation, onComplete);
        // Runs as soon as the base call returns, without waiting for onComplete.
        _data?.OnClose?.Invoke();
    }

    private void OnBackButtonPressed()
    {
        // Held in a local so that the callback belongs to the data at the time of the press, even
        // if going back leads to another Open. Without any data the comparison with false still
        // holds, so the button goes back.
        var data = _data;
        if (data?.NeedBackInvokeOnBackButtonClick != false)
            _manager.Back(null);
        data?.OnBackButtonClick?.Invoke();
    }
}

public sealed class KivoLoadingScreenView : AbstractWindowView
{
    [Authored]
    private Button _backButton = null!;

    [Authored]
    private Canvas _canvas = null!;

    public void SetSorting(int order) => _canvas.Order = new DrawOrder(order);

    public void OnSubscribe(Action onBackButtonClick) => _backButton.Clicked += onBackButtonClick;

    protected override void OnUnsubscribe() => _backButton.RemoveClickListeners();
}
