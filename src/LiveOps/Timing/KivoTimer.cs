using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Shows on an event's screen how much time is left, and hides with all that belongs to it when the time is over.</summary>
[PackSafe]
public sealed class KivoTimer : Component
{
    [Authored] private CountdownText _countdown = null!;

    /// <summary>The pill around the text.</summary>
    [Authored] private Box? _timerLayout;
    [Authored] private List<Node> _timerObjects = [];

    private Action? _callback;

    public bool IsStarted => _countdown.Runs;

    /// <param name="callback">Told once, when the time is over; inside this call if it is over already.</param>
    public void StartTimer(DateTime targetTime, Action? callback)
    {
        _callback = callback;
        Show(true);
        _countdown.Begin(targetTime, LiveOpsLocalization.FormatTimer, OnTimeOver);
    }

    /// <summary>The text stays as it is.</summary>
    public void StopTimer() => _countdown.Stop();

    public void Hide() => Show(false);

    public void EnableTimerObjects(bool enable)
    {
        foreach (var part in _timerObjects) part.Active = enable;
    }

    /// <summary>Writes the same time in another language.</summary>
    public void OnLocalizationChanged()
    {
        if (IsStarted) _countdown.Write();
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
