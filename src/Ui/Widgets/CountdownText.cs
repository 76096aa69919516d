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
    private Action? _over;
    private DateTime _end;
    private long _shown = long.MinValue;

    public bool Runs { get; private set; }

    public TimeSpan Left => _end - (_end.Kind == DateTimeKind.Utc ? World.Clock.Utc : World.Clock.Local);

    /// <summary>Counts down to a local time, or to a UTC one that says so.</summary>
    /// <param name="over">Told once, when no time is left; inside this call if that is so already.</param>
    public void Begin(DateTime end, Func<TimeSpan, string> format, Action? over = null)
    {
        (_end, _format, _over, Runs) = (end, format, over, true);
        if (Text.Node.ActiveInTree) Text.Node.Get<LocalizedRichFont>()?.StartNow();      // or it would be measured in another font
        Write();
    }

    /// <summary>The text stays as it is.</summary>
    public void Stop() => (Runs, _over) = (false, null);

    /// <summary>Writes the same time again, in another language.</summary>
    public void Write()
    {
        if (_format is null) return;
        var left = Left;
        _shown = Second(left);
        Text.Text = _format(TimeSpan.FromSeconds(Math.Max(_shown, 0)));
        Frame?.SetSize(Axis.Horizontal, Text.PreferredWidth + ExtraWidth);
        if (left > TimeSpan.Zero || !Runs) return;
        var over = _over;
        Stop();
        over?.Invoke();
    }

    void IFrameHook.OnFrame()
    {
        if (Runs && Second(Left) != _shown) Write();
    }

    private Label Text => _text ??= Node.Get<Label>() ?? throw new InvalidOperationException($"{this} has no label to write into");

    /// <summary>Rounded up, so that the last second is 1 and the end is 0.</summary>
    private static long Second(TimeSpan left) => (long)Math.Ceiling(left.TotalSeconds);
}
