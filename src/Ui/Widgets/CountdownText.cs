using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Shows the remaining time in a label, updated every second, and calls back at the end. Its owner formats the text. It
/// uses the clock of the device, so that the time is right at once after the game was suspended.
/// </summary>
[PackSafe]
public class CountdownText : Component, IFrameHook
{
    [Authored]
    private Label? _text;

    /// <summary>Box that is always <see cref="ExtraWidth"/> wider than the text.</summary>
    [Authored]
    public Box? Frame { get; set; }

    [Authored]
    public float ExtraWidth { get; set; }

    private Func<TimeSpan, string>? _format;
    private Action? _onFinished;
    private DateTime _end;
    private long _shownSeconds = long.MinValue;

    public bool IsRunning { get; private set; }

    public TimeSpan Left => _end - (_end.Kind == DateTimeKind.Utc ? World.Clock.Utc : World.Clock.Local);

    /// <summary>Starts a countdown to a local time, or to a UTC time if its kind says so.</summary>
    /// <param name="onFinished">
    /// Called once when no time is left. If that is already the case, it is called immediately.
    /// </param>
    public void StartCountdown(DateTime end, Func<TimeSpan, string> format, Action? onFinished = null)
    {
        _end = end;
        _format = format;
        _onFinished = onFinished;
        IsRunning = true;
        if (Text.Node.ActiveInTree)
            Text.Node.Get<LocalizedRichFont>()?.StartNow(); // otherwise the text would be measured in another font
        UpdateText();
    }

    /// <summary>Stops the countdown. The text stays as it is.</summary>
    public void Stop()
    {
        IsRunning = false;
        _onFinished = null;
    }

    /// <summary>Formats and shows the remaining time again. Also needed after a change of language.</summary>
    public void UpdateText()
    {
        if (_format is null)
            return;
        var left = Left;
        _shownSeconds = RoundUpToSeconds(left);
        Text.Text = _format(TimeSpan.FromSeconds(Math.Max(_shownSeconds, 0)));
        Frame?.SetSize(Axis.Horizontal, Text.PreferredWidth + ExtraWidth);
        if (left > TimeSpan.Zero || !IsRunning)
            return;
        var over = _onFinished;
        Stop();
        over?.Invoke();
    }

    void IFrameHook.OnFrame()
    {
        if (IsRunning && RoundUpToSeconds(Left) != _shownSeconds)
            UpdateText();
    }

    private Label Text =>
        _text ??= Node.Get<Label>() ?? throw new InvalidOperationException($"{this} needs a Label on the same node");

    /// <summary>Rounds up, so that the last second is shown as 1 and the end as 0.</summary>
    private static long RoundUpToSeconds(TimeSpan left) => (long)Math.Ceiling(left.TotalSeconds);
}
