using System.Text;

namespace KivoChess.Engine;

/// <summary>
/// Writes lines on other threads, so that callers do not wait for a slow receiver, such as a terminal that was stopped
/// with Ctrl+S.
/// </summary>
internal sealed class BackgroundWriter(TextWriter output) : TextWriter
{
    private static readonly TimeSpan MaxFlushTime = TimeSpan.FromSeconds(1);

    private Task _written = Task.CompletedTask;

    public override Encoding Encoding => output.Encoding;

    /// <summary>Writes a line after all previous ones.</summary>
    public override void WriteLine(string? value) =>
        _written = _written.ContinueWith(_ => output.WriteLine(value), TaskScheduler.Default);

    /// <summary>Waits until all lines are written, but no longer than <see cref="MaxFlushTime"/>.</summary>
    public override void Flush() => Task.WaitAny([_written], MaxFlushTime);
}
