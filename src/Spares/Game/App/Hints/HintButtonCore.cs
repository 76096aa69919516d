using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Game;

/// <summary>Saves how many hints the player has left.</summary>
public interface IHintStorage
{
    event Action<int>? OnHintsCountChanged;
    event Action<bool>? OnIsFreeHintsChanged;
    int HintsCount { get; set; }
    bool IsFreeHints { get; set; }
}

/// <summary>State of a hint button. <see cref="HintButtonCore"/> never uses `Free`.</summary>
public enum HintButtonCoreState
{
    Free,
    Counted,
    Zero,
    Ads,
    NoInternet,
}

/// <param name="RoutineObject">Component that runs the button's timer. It must exist as long as the button.</param>
public sealed record HintButtonCoreSettings(
    IAdsManager Ads,
    IHintStorage HintStorage,
    Component RoutineObject,
    Func<bool> IsNetworkOnFunc
);

/// <summary>
/// Decides what a hint button offers: the remaining hints, or a rewarded video if there are none. If there is no video
/// either, it checks again every second.
/// </summary>
public sealed class HintButtonCore
{
    public const float PeriodToUpdateSeconds = 1;
    private const string Placement = "game_hint";

    private readonly HintButtonCoreSettings _settings;
    private Routine? _pollRoutine;
    private bool _isAdFound;
    private bool _isAdInProgress;
    private bool _isRewardCompleted;
    private bool _isDisposed;

    public HintButtonCore(HintButtonCoreSettings settings)
    {
        _settings = settings;
        CurrentCount = settings.HintStorage.HintsCount;
        // A video that is already loaded needs no network.
        _isAdFound = CurrentCount <= 0 && settings.Ads.IsRewardedReady(Placement);
        settings.HintStorage.OnHintsCountChanged += OnStorageChanged;
        settings.HintStorage.OnIsFreeHintsChanged += OnStorageChanged;
        Update();
    }

    public event Action<HintButtonCoreState>? StateChanged;
    public event Action<int>? CountChanged;

    /// <summary>Raised after a video, with whether the player has earned a hint.</summary>
    public event Action<bool>? RewardCompleted;

    public HintButtonCoreState CurrentState { get; private set; }
    public int CurrentCount { get; private set; }

    public void Update()
    {
        if (_settings.HintStorage.HintsCount is > 0 and var count)
        {
            SetPolling(false);
            var isNew = count != CurrentCount;
            CurrentCount = count;
            if (CurrentState != HintButtonCoreState.Counted)
                SetState(HintButtonCoreState.Counted);
            else if (isNew)
                CountChanged?.Invoke(count);
            return;
        }
        var isNetworkOn = _isAdFound || _settings.IsNetworkOnFunc();
        _isAdFound = _isAdFound || isNetworkOn && _settings.Ads.IsRewardedReady(Placement);
        SetPolling(!_isAdFound);
        SetState(
            _isAdFound ? HintButtonCoreState.Ads
            : isNetworkOn ? HintButtonCoreState.Zero
            : HintButtonCoreState.NoInternet
        );
    }

    public void HintUsed()
    {
        _settings.HintStorage.HintsCount--;
        Update();
    }

    /// <summary>Shows a video. Returns whether it has started.</summary>
    public bool UseAds()
    {
        if (_isAdInProgress)
            return false;
        if (!_settings.Ads.IsRewardedReady(Placement))
        {
            _isAdFound = false; // the video was available earlier, but is not any more
            Update();
            return false;
        }
        _isAdInProgress = true;
        _isRewardCompleted = false;
        _settings.Ads.ShowRewardedVideo(Placement, OnRewardedStateChanged);
        return _isAdInProgress;
    }

    public void Dispose()
    {
        _isDisposed = true;
        _settings.HintStorage.OnHintsCountChanged -= OnStorageChanged;
        _settings.HintStorage.OnIsFreeHintsChanged -= OnStorageChanged;
        SetPolling(false);
    }

    private void OnStorageChanged<T>(T value) => Update();

    private void OnRewardedStateChanged(AdState state)
    {
        if (state == AdState.completed)
            _isRewardCompleted = true;
        if (state is not (AdState.closed or AdState.noads))
            return;
        _isAdInProgress = _isAdFound = false;
        if (_isRewardCompleted)
            _settings.HintStorage.HintsCount++; // earned even if the button no longer exists
        if (_isDisposed)
            return;
        Update(); // also after a failed video, otherwise the button would still offer it
        RewardCompleted?.Invoke(_isRewardCompleted);
    }

    private void SetState(HintButtonCoreState state)
    {
        if (state == CurrentState)
            return;
        CurrentState = state;
        StateChanged?.Invoke(state);
    }

    private void SetPolling(bool isOn)
    {
        if (isOn == _pollRoutine is { Running: true })
            return;
        if (isOn)
            _pollRoutine = _settings.RoutineObject.Start(Poll());
        else
            _pollRoutine!.Stop();
    }

    private IEnumerator<Wait> Poll()
    {
        while (true)
        {
            yield return Wait.Seconds(PeriodToUpdateSeconds);
            Update();
        }
    }
}
