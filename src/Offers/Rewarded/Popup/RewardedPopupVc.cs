using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Offers;

/// <summary>
/// Offers a reward for a video. Without a video, waits for one, and gives the reward anyway after enough tries. Each
/// offer has a popup of its own. The manager is always notified of its end.
/// </summary>
public sealed class RewardedPopupVc : AbstractWindowViewController, IOpen<RewardedPopupVcSettings>
{
    [Authored]
    private LocalizedRichTextField _title = null!;

    [Authored]
    private Box _contentItemParent = null!;

    [Authored]
    private Asset<RewardedPopupContentBase> _contentTemplateNoAd;

    [Authored]
    private Asset<RewardedPopupContentBase> _contentTemplateText;

    [Authored]
    private Asset<RewardedPopupContentBase> _contentTemplateSprite;

    [Authored]
    private Asset<RewardedPopupContentBase> _contentTemplateSpriteCounted;

    [Authored]
    private Asset<RewardedAdButtonBase> _adButtonTemplate;

    [Authored]
    private Asset<RewardedCancelButton> _cancelButtonTemplate;

    [Authored]
    private Box _adButtonParent = null!;

    [Authored]
    private Box _cancelButtonParent = null!;

    [Authored]
    private Box _specialButtonParent = null!;

    [Authored]
    private List<Node> _specialButtonObjects = [];

    [Authored]
    private RewardedUiConfigurator _uiConfigurator = null!;

    private RewardedManager _rewardedManager = null!;
    private RewardedItem _rewardedItem = null!;
    private RewardedPopupVcSettings _settings = null!;
    private RewardedAdButtonBase _adButton = null!;
    private RewardedCancelButton _cancelButton = null!;
    private RewardedSpecialButtonBase? _specialButton;
    private int _triesUsed;
    private bool _isNoAd;
    private bool _forceAttempt;
    private bool _isCompleted;
    private bool _isAborted;
    private bool _isFinished;

    public override string ScreenId => "rewarded_popup";

    public void Open(RewardedPopupVcSettings value) => _settings = value;

    protected override void OnInit()
    {
        _rewardedManager = RewardedManagerContext.GetInstance<RewardedManager>()!;
        _rewardedItem = _rewardedManager.RewardedItem!;
        _isNoAd = _rewardedManager.Reason == OpenReason.no_ads;
        _forceAttempt = _rewardedManager.NeedForceAttempt;
        _triesUsed = _isNoAd ? 1 : 0; // the missing video counts as the first try
        _rewardedManager.SendAnalyticsPopupOpen();
    }

    protected override void ShowLogic(Action? onComplete)
    {
        Node.Active = true; // first, because the buttons can only wait in an active node
        Build();
        _rewardedManager.OnAborted += OnAborted;
        base.ShowLogic(onComplete);
        _rewardedManager.InvokePopupShown();
    }

    protected override void HideLogic(Action? onComplete)
    {
        base.HideLogic(onComplete);
        FinishOffer();
    }

    protected override void OnSubscribe()
    {
        _adButton.Subscribe(OnAdClicked, OnTryUsed);
        _cancelButton.Subscribe(OnCancelClick);
        _specialButton?.OnSubscribe();
        if (_isNoAd && _forceAttempt)
            _adButton.AutomaticClick();
        _manager.OnEscape = _settings.BackAction;
    }

    protected override void OnUnsubscribe()
    {
        _adButton.Unsubscribe();
        _cancelButton.Unsubscribe();
        _specialButton?.OnUnsubscribe();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        FinishOffer();
    }

    /// <summary>
    /// Reports the end of the offer, but only once. Also called when the scene ends, because that destroys the popup
    /// without hiding it.
    /// </summary>
    private void FinishOffer()
    {
        if (_isFinished || _rewardedManager is null)
            return;
        _isFinished = true;
        _rewardedManager.OnAborted -= OnAborted;
        _rewardedManager.InvokePopupClosed();
        _rewardedManager.InvokeFinallyDone();
    }

    private void Build()
    {
        var content = ContentTemplate.Value.Copy(_contentItemParent);
        content.Setup(_rewardedItem, _rewardedManager);
        _title.KeyProperty = _isNoAd ? nameof(RewardedLocalizationKeys.noads_title) : _rewardedItem.TitleKey;

        _adButton = CreatePart(
            _rewardedItem.IsCustomAdButton ? _rewardedItem.CustomOkAdButton : default,
            _adButtonTemplate,
            _adButtonParent
        );
        _adButton.Show(_isNoAd, _forceAttempt, _rewardedItem, _rewardedManager);
        _cancelButton = CreatePart(
            _rewardedItem.IsCustomCancelButton ? _rewardedItem.CustomCancelButton : default,
            _cancelButtonTemplate,
            _cancelButtonParent
        );
        _cancelButton.Show(_isNoAd, _rewardedItem, _rewardedManager);

        var hasSpecial = _rewardedItem.SpecialButton.IsSet;
        foreach (var part in _specialButtonObjects)
            part.Active = hasSpecial;
        if (hasSpecial)
        {
            _specialButton = CreatePart(_rewardedItem.SpecialButton, default, _specialButtonParent);
            _specialButton.RewardedAccepted += OnRewardedAcceptedBySpecial;
            _specialButton.RequestFromButton += OnRequestFromButton;
            _specialButton.Show(_isNoAd, _rewardedItem, _rewardedManager);
        }
        _uiConfigurator.Configure(content, hasSpecial, _title);
    }

    private Asset<RewardedPopupContentBase> ContentTemplate =>
        _isNoAd ? _contentTemplateNoAd
        : _rewardedItem is { IsCustomContent: true, CustomContent.IsSet: true } ? _rewardedItem.CustomContent
        : !_rewardedItem.IsGraphicPopup ? _contentTemplateText
        : _rewardedItem.WithCounter ? _contentTemplateSpriteCounted
        : _contentTemplateSprite;

    private static T CreatePart<T>(Asset<T> own, Asset<T> usual, Box parent)
        where T : Component
    {
        var made = (own.IsSet ? own : usual).Value.Copy(parent);
        made.Box.FillParent();
        return made;
    }

    /// <summary>Starts the video, or gives the reward if no video is needed.</summary>
    private void OnAdClicked()
    {
        _adButton.LockAndSetStub(); // otherwise a second tap would request a second video
        LockOtherButtons(true);
        _rewardedManager.ShowReward(fromPopup: true, OnAdCallback);
    }

    /// <summary>
    /// Called when the player has waited for a video, but there was none. After enough tries, the player gets the
    /// reward anyway.
    /// </summary>
    private void OnTryUsed()
    {
        _triesUsed++;
        if (_rewardedItem.FreeAfter == RewardedItem.NeverFree || _triesUsed < _rewardedItem.FreeAfter)
        {
            _adButton.UnlockAndSetActual();
            return;
        }
        _rewardedManager.GiveRewardWithoutVideo();
        _settings.CloseAction();
    }

    private void OnCancelClick()
    {
        _adButton.Lock();
        LockOtherButtons(true);
        _settings.CloseAction();
    }

    private void OnRewardedAcceptedBySpecial()
    {
        _adButton.Lock();
        _cancelButton.SetInteractable(false);
        _rewardedManager.ShowBySpecial(OnAdCallback);
    }

    private void OnRequestFromButton(bool needLockAdsButton, bool needLockCancelButton)
    {
        if (needLockAdsButton)
            _adButton.Lock();
        else
            _adButton.UnlockAndSetActual();
        _cancelButton.SetInteractable(!needLockCancelButton);
    }

    private void OnAborted()
    {
        _isAborted = true;
        _adButton.Abort();
        _specialButton?.Cancel();
        _settings.CloseAction();
    }

    /// <summary>
    /// Updates the popup during its video. If the player has not watched the video to its end, the offer stays open.
    /// </summary>
    private void OnAdCallback(AdState state)
    {
        if (_isAborted || !Alive)
            return;
        switch (state)
        {
            case AdState.shown:
                _adButton.LockAndSetStub();
                SetCardVisible(false);
                break;
            case AdState.completed:
                _isCompleted = true;
                break;
            case AdState.closed when _isCompleted || _isNoAd:
                _settings.CloseAction();
                break;
            case AdState.closed or AdState.noads:
                SetCardVisible(true);
                _adButton.UnlockAndSetActual();
                LockOtherButtons(false);
                break;
        }
    }

    /// <summary>
    /// Shows or hides the card. It is hidden during a video, because the page that replaces the video on a desktop can
    /// be smaller than the card.
    /// </summary>
    private void SetCardVisible(bool isShown) => _contentItemParent.Get<Group>()?.Opacity = isShown ? 1 : 0;

    private void LockOtherButtons(bool isLocked)
    {
        _cancelButton.SetInteractable(!isLocked);
        _specialButton?.SetLockState(isLocked);
    }
}
