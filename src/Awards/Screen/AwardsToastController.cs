/*
 * Links failed picture loads to a toast. OnShowScreen clears the state left by the last opening
 * and starts listening; OnHideScreen stops the timer and the listening, so the two calls belong in
 * pairs. A failure counts only if its type is in the list that the screen keeps up to date. If
 * input is not subscribed at that moment, the request waits for Subscribe.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>Shows why pictures of visible awards are missing, but only once each time the screen is open.</summary>
public sealed class AwardsToastController(AwardsManager awardManager, ToastController toastController)
{
    private const float SecondsShown = 5;

    private readonly List<AwardType> _awardTypes = [];
    private ToastControllerSettings _toastSettings = null!;
    private Routine? _timer;
    private bool _isSubscribed;
    private bool _isRequested;
    private bool _isInitialized;

    public void OnShowScreen()
    {
        _awardTypes.Clear();
        _isSubscribed = false;
        _isRequested = false;
        _timer?.Stop();
        // The toast is initialised at the first opening only; later ones reuse the same settings
        // object, which Show passes on for its texts.
        if (!_isInitialized)
            toastController.OnInit(_toastSettings = new("", "", Dismiss, overrideColors: false));
        _isInitialized = true;
        toastController.Node.Active = false;
        awardManager.AwardLoadFail += OnAwardLoadFail;
    }

    public void OnHideScreen(bool animated)
    {
        _timer?.Stop();
        // Does nothing if a failure has already removed the handler.
        awardManager.AwardLoadFail -= OnAwardLoadFail;
        if (toastController.Node.Active)
            toastController.PlayHide(null, animated);
    }

    public void OnUnloadScreen() => toastController.OnUnload();

    /// <summary>
    /// Replaces the whole list, so types added for neighbouring tabs during a swipe no longer
    /// count.
    /// </summary>
    public void SetAwardType(AwardType type)
    {
        _awardTypes.Clear();
        _awardTypes.Add(type);
    }

    public void AddAwardType(AwardType type)
    {
        if (!_awardTypes.Contains(type))
            _awardTypes.Add(type);
    }

    public void RemoveAwardType(AwardType type) => _awardTypes.Remove(type);

    /// <summary>Called when the screen accepts input. Shows a message that was requested before.</summary>
    public void Subscribe()
    {
        toastController.OnSubscribe();
        _isSubscribed = true;
        if (!_isRequested)
            return;
        _isRequested = false;
        Show();
    }

    public void Unsubscribe()
    {
        toastController.OnUnsubscribe();
        _isSubscribed = false;
    }

    private void OnAwardLoadFail(AwardType type, uint awardId)
    {
        if (!_awardTypes.Contains(type))
            return;
        // Stops listening at the first matching failure, which limits the toast to one per
        // opening. Failures of other types return earlier and leave the handler in place.
        awardManager.AwardLoadFail -= OnAwardLoadFail;
        if (_isSubscribed)
            Show();
        else
            _isRequested = true;
    }

    private void Show()
    {
        Analytics.ToastShow(awardManager.ConfigureToastTexts(_toastSettings));
        toastController.PlayShow(null, animate: true);
        // The routine is kept so that Dismiss and OnHideScreen can cancel the pending hide.
        _timer = toastController.InvokeAction(
            () => toastController.PlayHide(null, animate: true),
            SecondsShown,
            isRealTime: true
        );
    }

    private void Dismiss()
    {
        _timer?.Stop();
        awardManager.Sounds.SoundRequest(AwardsSoundPlacements.click);
        toastController.PlayHide(null, animate: true);
    }
}
