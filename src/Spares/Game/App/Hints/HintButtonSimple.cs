using System.Globalization;
using KivoChess.Engine;
using KivoChess.GameServices;
using KivoChess.Native;

namespace KivoChess.Game;

/// <param name="CanUseNowFunc">Returns whether a hint can be used now.</param>
public sealed record HintButtonSettings(
    IAdsManager Ads,
    IHintStorage HintStorage,
    Func<bool> CanUseNowFunc,
    Func<bool> IsNetworkOn
);

/// <summary>Shows a button with the number of remaining hints. If there are none, it offers a rewarded video.</summary>
public class HintButtonSimple : Component
{
    private const string AdsString = "Ad";
    private const string ZeroString = "0";
    private const string InfinityString = "∞";

    [Authored]
    private Button _hintButton = null!;

    [Authored]
    private Image _mainIcon = null!;

    [Authored]
    private Image _counterIcon = null!;

    [Authored]
    private Node _noInternetImage = null!;

    [Authored]
    private Label _counter = null!;

    [Authored]
    private Label _animationCounter = null!;

    private HintButtonSettings _settings = null!;
    private HintButtonCore _core = null!;
    private HintButtonCoreState _shownState;
    private bool _isAdStarted;
    private Tween? _counterAnimation;

    /// <summary>
    /// Raised when the player wants a hint. The game must call <see cref="HintUseCallback"/> afterwards.
    /// </summary>
    public event Action? HintRequested;

    protected bool IsHintRequested { get; private set; }

    public virtual void Init(HintButtonSettings settings)
    {
        _settings = settings;
        _core = new(new(settings.Ads, settings.HintStorage, this, settings.IsNetworkOn));
        _core.StateChanged += Show;
        _core.CountChanged += count => AnimateCounter(Text(count));
        _core.RewardCompleted += OnRewardCompleted;
        _hintButton.Clicked += OnClick;
        _shownState = HintButtonCoreState.NoInternet; // so that the first text is shown without an animation
        Show(_core.CurrentState);
    }

    /// <summary>Ends the request, after the hint was used or cancelled.</summary>
    public virtual void HintUseCallback(bool isUsed)
    {
        if (!IsHintRequested)
            return;
        IsHintRequested = false;
        if (isUsed)
            _core.HintUsed();
    }

    protected virtual void OnClick()
    {
        if (_isAdStarted || !_settings.CanUseNowFunc())
            return;
        if (_core.CurrentState is HintButtonCoreState.Free or HintButtonCoreState.Counted)
            RequestHint();
        else if (_core.CurrentState == HintButtonCoreState.Ads)
            _isAdStarted = _core.UseAds();
    }

    protected virtual void RequestHint()
    {
        IsHintRequested = true;
        HintRequested?.Invoke();
    }

    /// <summary>Requests a hint at once after a successful video.</summary>
    protected virtual void OnRewardCompleted(bool isEarned)
    {
        _isAdStarted = false;
        if (isEarned)
            RequestHint();
    }

    protected override void OnDestroyed() => _core?.Dispose();

    private static string Text(int count) => count.ToString(CultureInfo.InvariantCulture);

    private void Show(HintButtonCoreState state)
    {
        var hasNothing = state is HintButtonCoreState.Zero or HintButtonCoreState.NoInternet;
        _mainIcon.Color = _counterIcon.Color = hasNothing ? DesignConstants.KivoGray2 : DesignConstants.KivoBlue;
        _counter.Node.Active = state != HintButtonCoreState.NoInternet;
        _noInternetImage.Active = state == HintButtonCoreState.NoInternet;
        var text = state switch
        {
            HintButtonCoreState.Free => InfinityString,
            HintButtonCoreState.Counted => Text(_core.CurrentCount),
            HintButtonCoreState.Zero => ZeroString,
            HintButtonCoreState.Ads => AdsString,
            HintButtonCoreState.NoInternet => _counter.Text,
            _ => throw new ArgumentOutOfRangeException(nameof(state), state, "This option not implemented"),
        };
        if (_shownState == HintButtonCoreState.NoInternet)
            _counter.Text = text;
        else if (state != HintButtonCoreState.NoInternet)
            AnimateCounter(text);
        _shownState = state;
    }

    /// <summary>
    /// Replaces the number with an animation: the old text moves up, and the new one follows from below.
    /// </summary>
    private void AnimateCounter(string text)
    {
        _counterAnimation?.Finish();
        if (text == _counter.Text)
            return;
        _animationCounter.Text = text;
        var (counter, place) = (_counter.Box, _counter.Box.Offset.Y);
        _counterAnimation = counter
            .OffsetYTo(place + counter.Size.Y + 1, DesignConstants.HintCounterDuration)
            .Delay(DesignConstants.HintCounterDelay)
            .Ease(DesignConstants.CurveHintCounter)
            .OnDone(() =>
            {
                _counter.Text = text;
                counter.Offset = counter.Offset with { Y = place };
            });
    }
}
