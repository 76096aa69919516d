using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Writes how much time is left into the label beside it, once a second, and tells when it is over. The words are the
/// owner's. It goes by the clock on the wall, so a game that slept through the end says so on its first picture.
/// </summary>
[PackSafe]
public class CountdownText : Component, IFrameHook
{
    [Authored] private Label? _text;

    /// <summary>Becomes as wide as the text and this much more.</summary>
    [Authored] public Box? Frame { get; set; }
    [Authored] public float ExtraWidth { get; set; }

    private Func<TimeSpan, string>? _format;
    private Action? _onFinished;
    private DateTime _end;
    private long _shownSeconds = long.MinValue;

    public bool IsRunning { get; private set; }

    public TimeSpan Left => _end - (_end.Kind == DateTimeKind.Utc ? World.Clock.Utc : World.Clock.Local);

    /// <summary>Counts down to a local time, or to a UTC one that says so.</summary>
    /// <param name="onFinished">Told once, when no time is left; inside this call if that is so already.</param>
    public void StartCountdown(DateTime end, Func<TimeSpan, string> format, Action? onFinished = null)
    {
        (_end, _format, _onFinished, IsRunning) = (end, format, onFinished, true);
        if (Text.Node.ActiveInTree) Text.Node.Get<LocalizedRichFont>()?.StartNow();      // or it would be measured in another font
        UpdateText();
    }

    /// <summary>The text stays as it is.</summary>
    public void Stop() => (IsRunning, _onFinished) = (false, null);

    /// <summary>Writes the same time again, in another language.</summary>
    public void UpdateText()
    {
        if (_format is null) return;
        var left = Left;
        _shownSeconds = RoundUpToSeconds(left);
        Text.Text = _format(TimeSpan.FromSeconds(Math.Max(_shownSeconds, 0)));
        Frame?.SetSize(Axis.Horizontal, Text.PreferredWidth + ExtraWidth);
        if (left > TimeSpan.Zero || !IsRunning) return;
        var over = _onFinished;
        Stop();
        over?.Invoke();
    }

    void IFrameHook.OnFrame()
    {
        if (IsRunning && RoundUpToSeconds(Left) != _shownSeconds) UpdateText();
    }

    private Label Text => _text ??= Node.Get<Label>() ?? throw new InvalidOperationException($"{this} has no label to write into");

    /// <summary>Rounded up, so that the last second is 1 and the end is 0.</summary>
    private static long RoundUpToSeconds(TimeSpan left) => (long)Math.Ceiling(left.TotalSeconds);
}
