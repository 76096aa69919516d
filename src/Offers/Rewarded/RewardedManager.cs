using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Offers;

/// <summary>
/// Gives rewards for videos, one at a time. Some offers ask the player first. If there is no video, a popup waits for
/// one. The caller is notified of each step and always of the end. Each reward is given only once, even if its video is
/// reported twice.
/// </summary>
public sealed partial class RewardedManager
{
    private readonly HashSet<string> _freeToGet = [];
    private AdsManager _adsManager = null!;
    private IRewardedUiAdapter _uiAdapter = null!;
    private IConfigController _configController = null!;
    private RewardedManagerSettings _settings = null!;

    private RewardCallback? _callback;
    private Action<AdState>? _onAdCallback;
    private bool _isOpenedFromPopup;
    private bool _isAccepted;
    private bool _isSpecial;

    /// <summary>Raised when the open popup has to close.</summary>
    public event Action? OnAborted;
    public event Action<SoundPlacement>? SoundRequested;

    public OpenReason Reason { get; private set; }

    /// <summary>The reward that is currently offered.</summary>
    public RewardedItem? RewardedItem { get; private set; }

    public bool IsFree { get; private set; }
    public bool IsAborted { get; private set; }

    public int WaitSeconds => _settings.WaitSeconds;
    public bool IsRewardedReady => RewardedItem is { } item && _adsManager.IsRewardedReady(item.Placement);
    public bool IsReachable => ApplicationUtils.IsInternetConnection;

    /// <summary>
    /// Whether a video can be requested. Without the internet, this needs a video that is already loaded.
    /// </summary>
    public bool CanRequestVideo => IsReachable || IsRewardedReady;

    public bool NeedForceAttempt =>
        _configController.IsInitialized
        && _configController.GetConfigValue(
            RewardedConstants.ImmediateShowAttemptKey,
            RewardedConstants.ImmediateShowAttemptDefault
        ) == 1;

    public void Init(RewardedManagerSetup setup, RewardedManagerSettings settings)
    {
        _adsManager = setup.Ads;
        _configController = setup.ConfigController;
        _uiAdapter = setup.UiAdapter;
        _settings = settings;
        RewardedManagerContext.Bind(this);
    }

    public void SetSettings(RewardedManagerSettings settings) => _settings = settings;

    /// <summary>Sets whether the player gets a reward without a video.</summary>
    public void SetFreeStatus(string rewardKey, bool isFree) =>
        _ = isFree ? _freeToGet.Add(rewardKey) : _freeToGet.Remove(rewardKey);

    public void GetReward(string rewardKey, RewardCallback? callback)
    {
        UnsubscribeFromVideo();
        IsAborted = false;
        _isAccepted = false;
        _isSpecial = false;
        _callback = callback;
        RewardedItem = _settings.GetItemByKey(rewardKey);
        if (RewardedItem is null)
        {
            InvokeError(new MessageFallbackData($"[Rewarded] reward key \"{rewardKey}\" not exist in settings"));
            return;
        }
        IsFree = _freeToGet.Contains(rewardKey);
        if (RewardedItem.ShowPopup)
            OpenPopup(OpenReason.show_popup);
        else
        {
            _lastPopup = AnalyticsPopup.no_popup;
            _tries = 1;
            ShowReward(fromPopup: false, null);
        }
    }

    /// <param name="onCallback">Called with each state of the video, so that the popup can follow it.</param>
    public void ShowReward(bool fromPopup, Action<AdState>? onCallback)
    {
        _onAdCallback = onCallback;
        _isOpenedFromPopup = fromPopup;
        _isAccepted = false;
        _isSpecial = false;
        if (IsFree)
        {
            ForceComplete();
            return;
        }
        UnsubscribeFromVideo(); // the end of an earlier video may not have been reported
        _adsManager.RewardedStateChanged += OnRewardedCallback;
        if (!_adsManager.ShowRewardedVideo(RewardedItem!.Placement))
            OnRewardedCallback(AdState.noads);
    }

    /// <summary>Gives the reward after the player has used the special button.</summary>
    public void ShowBySpecial(Action<AdState>? onCallback)
    {
        _onAdCallback = onCallback;
        _isOpenedFromPopup = true;
        _isAccepted = false;
        _isSpecial = true;
        ForceComplete();
    }

    /// <summary>Ends the offer without notifying its caller.</summary>
    public void Abort()
    {
        IsAborted = true;
        _callback = null;
        _onAdCallback = null;
        UnsubscribeFromVideo();
        World.Current.Log.Notify(OnAborted, static listener => listener());
    }

    /// <summary>Gives the reward because there was no video after enough tries.</summary>
    public void GiveRewardWithoutVideo()
    {
        _isAccepted = true;
        InvokeCompleted(isFreeKey: false, isFreeAfter: true);
    }

    public void InvokePopupShown() => NotifyCaller(RewardedState.PopupShown);

    public void InvokePopupClosed() => NotifyCaller(RewardedState.ClosedPopup);

    /// <summary>Reports the end of the offer.</summary>
    public void InvokeFinallyDone()
    {
        UnsubscribeFromVideo();
        if (!_isAccepted)
            SendAnalyticsPopupStatus();
        NotifyCaller(RewardedState.FinallyDone);
    }

    public void InvokeSoundRequested(SoundPlacement placement) =>
        World.Current.Log.Notify(SoundRequested, listener => listener(placement));

    /// <summary>
    /// Returns a text in the player's language. Arabic is already in display order, as a plain label needs it.
    /// </summary>
    public static string GetTextLocalized(RewardedLocalizationKeys key, object argument) =>
        LocalizationControllerBase.Instance is { } texts
            ? texts.PrepareForLabel(texts.GetFilled(key.ToString(), argument))
            : $"{argument}";

    public static string GetTextFixed(string text) =>
        LocalizationControllerBase.Instance?.PrepareForLabel(text) ?? text;

    private void OnRewardedCallback(AdState state)
    {
        if (IsAborted)
            return;
        if (state == AdState.noads && _isAccepted)
            state = AdState.closed; // the video was interrupted after the reward was earned
        switch (state)
        {
            case AdState.noads when _isOpenedFromPopup:
                // Continues to listen to the video, because the player can still earn the reward if the video starts
                // late.
                _onAdCallback?.Invoke(state);
                break;
            case AdState.noads:
                UnsubscribeFromVideo();
                if (RewardedItem!.FreeAfter == 1)
                {
                    GiveRewardWithoutVideo();
                    InvokeFinallyDone();
                }
                else
                    OpenPopup(OpenReason.no_ads);
                break;
            case AdState.shown:
                _onAdCallback?.Invoke(state);
                NotifyCaller(RewardedState.ShownAd);
                break;
            case AdState.completed when !_isAccepted:
                _isAccepted = true;
                _onAdCallback?.Invoke(state);
                InvokeCompleted(IsFree, isFreeAfter: false);
                break;
            case AdState.closed:
                UnsubscribeFromVideo();
                NotifyCaller(RewardedState.ClosedAd);
                if (_isOpenedFromPopup)
                    _onAdCallback?.Invoke(state);
                else
                    InvokeFinallyDone();
                break;
        }
    }

    private void ForceComplete()
    {
        _isAccepted = true;
        _onAdCallback?.Invoke(AdState.completed);
        InvokeCompleted(IsFree, isFreeAfter: false);
        NotifyCaller(RewardedState.ClosedAd);
        if (_isOpenedFromPopup)
            _onAdCallback?.Invoke(AdState.closed);
        else
            InvokeFinallyDone();
    }

    private void InvokeCompleted(bool isFreeKey, bool isFreeAfter)
    {
        SendAnalyticsPopupStatus();
        NotifyCaller(
            RewardedState.CompletedAd,
            _isSpecial ? RewardedItem!.SpecialCountReward : RewardedItem!.CountRewards,
            new(isFreeKey, isFreeAfter)
        );
    }

    private void InvokeError(IFallbackData fallbackData) =>
        World.Current.Log.Notify(_callback, listener => listener(RewardedState.Error, 0, fallbackData, null));

    /// <summary>Notifies the caller of the offer. An exception in the callback does not stop the offer.</summary>
    private void NotifyCaller(RewardedState state, int count = 0, RewardedAdditionalData? additionalData = null) =>
        World.Current.Log.Notify(_callback, listener => listener(state, count, null, additionalData));

    private void OpenPopup(OpenReason reason)
    {
        Reason = reason;
        try
        {
            _uiAdapter.OpenPopup(new(_uiAdapter.PopupClose, _uiAdapter.PopupBack));
        }
        catch (Exception problem)
        {
            World.Current.Log.Error(problem, this);
            InvokeFinallyDone(); // ends the offer, because its caller keeps the game locked until then
        }
    }

    private void UnsubscribeFromVideo() => _adsManager.RewardedStateChanged -= OnRewardedCallback;
}
