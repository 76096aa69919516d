/*
 * Shows one message at a time through a single toast. While subscribed, Request displays a type at
 * once; before that the type is held, and Subscribe replays it. OnShowScreen starts a new round by
 * clearing the types already shown and the held one. A tap on the toast and the timer both end in
 * Close.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>Shows why a cup is missing. Each reason is shown only once each time the screen is open.</summary>
public sealed class DailyChallengeToasts(
    ToastController toast,
    ToastScreen screen,
    string textWhenOnline,
    string textWhenOffline
)
{
    private const float SecondsShown = 5;

    private readonly LocalizationControllerBase _texts = DailyChallengeContext.Service<LocalizationControllerBase>();
    private readonly DailyChallengeSoundController _sounds =
        DailyChallengeContext.Service<DailyChallengeSoundController>();
    private readonly HashSet<DailyChallengeToastType> _shownTypes = [];
    /// <summary>
    /// Holds a single type, so a later request made before Subscribe replaces an earlier one.
    /// </summary>
    private DailyChallengeToastType? _pending;
    private Routine? _timer;
    private bool _isSubscribed;

    public bool IsShown => toast.Node.Active;

    public void OnShowScreen()
    {
        _shownTypes.Clear();
        _pending = null;
        toast.Node.Active = false;
    }

    /// <summary>
    /// Prevents all further messages until the screen is shown again, because they would disturb an animation.
    /// </summary>
    public void SuppressAll()
    {
        // Marking a type as shown makes Request return early, which also drops a held request when
        // Subscribe replays it.
        _shownTypes.Add(DailyChallengeToastType.error);
        _shownTypes.Add(DailyChallengeToastType.offline);
    }

    public void Subscribe()
    {
        // Has to be set before the replay, or Request would only store the type again and it would
        // then be cleared.
        _isSubscribed = true;
        if (_pending is { } type)
            Request(type);
        _pending = null;
    }

    public void Unsubscribe() => _isSubscribed = false;

    public void Request(DailyChallengeToastType type)
    {
        if (_shownTypes.Contains(type))
            return;
        if (!_isSubscribed)
        {
            _pending = type;
            return;
        }
        _shownTypes.Add(type);
        DailyChallengeAnalytics.DailyChallengeToastShow(screen, type);
        // The texts follow the connection at this moment, not the requested type, which only
        // serves the repeat check and analytics.
        var isOnline = ApplicationUtils.IsInternetConnection;
        toast.OnInit(
            new(
                Text(isOnline ? "dc_toast_title" : "dc_toast_offline_title"),
                Text(isOnline ? textWhenOnline : textWhenOffline),
                OnClose,
                overrideColors: false
            )
        );
        toast.OnUnsubscribe(); // the previous message may still be open
        toast.PlayShow(toast.OnSubscribe, animate: true);
        // Otherwise the timer of an earlier message could close this one before its five seconds
        // are over.
        _timer?.Stop();
        _timer = toast.InvokeAction(Close, SecondsShown, isRealTime: true);
    }

    public void OnHideScreen()
    {
        _timer?.Stop();
        if (IsShown)
            toast.PlayHide(null, animate: false);
    }

    private string Text(string key) => _texts.PrepareForLabel(_texts.GetValueByKey(key));

    private void OnClose()
    {
        _sounds.PlaySound(DailyChallengeSoundType.Click);
        Close();
    }

    private void Close()
    {
        _timer?.Stop();
        if (!IsShown)
            return;
        toast.OnUnsubscribe();
        toast.PlayHide(null, animate: true);
    }
}
