using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// Shows the remaining time on an event's screen. Hides itself and its other elements when the time is over.
/// </summary>
[PackSafe]
public sealed class KivoTimer : Component
{
    [Authored]
    private CountdownText _countdown = null!;

    /// <summary>The background behind the text.</summary>
    [Authored]
    private Box? _timerLayout;

    [Authored]
    private List<Node> _timerObjects = [];

    private Action? _callback;

    public bool IsStarted => _countdown.IsRunning;

    /// <param name="callback">
    /// Called once when the time is over. If it is over already, that happens before this method returns.
    /// </param>
    public void StartTimer(DateTime targetTime, Action? callback)
    {
        _callback = callback;
        Show(true);
        _countdown.StartCountdown(targetTime, LiveOpsLocalization.FormatTimer, OnTimeOver);
    }

    /// <summary>Stops the countdown. The text does not change.</summary>
    public void StopTimer() => _countdown.Stop();

    public void Hide() => Show(false);

    public void EnableTimerObjects(bool enable)
    {
        foreach (var part in _timerObjects)
            part.Active = enable;
    }

    /// <summary>Shows the same time in another language.</summary>
    public void OnLocalizationChanged()
    {
        if (IsStarted)
            _countdown.UpdateText();
    }

    protected override void OnActivated() => LiveOpsLocalization.LanguageChanged += OnLocalizationChanged;

    protected override void OnDeactivated() => LiveOpsLocalization.LanguageChanged -= OnLocalizationChanged;

    private void OnTimeOver()
    {
        Hide();
        _callback?.Invoke();
    }

    private void Show(bool shown)
    {
        _timerLayout?.Active = shown;
        EnableTimerObjects(shown);
    }
}
