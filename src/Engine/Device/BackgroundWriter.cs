using System.Text;

namespace KivoChess.Engine;

/// <summary>
/// Passes lines on to somebody who may take his time, such as a terminal that was stopped with Ctrl+S. Whoever writes here does not wait for him.
/// </summary>
internal sealed class BackgroundWriter(TextWriter reader) : TextWriter
{
    private static readonly TimeSpan MaxFlushTime = TimeSpan.FromSeconds(1);

    private Task _written = Task.CompletedTask;

    public override Encoding Encoding => reader.Encoding;

    /// <summary>One after the other, on other threads.</summary>
    public override void WriteLine(string? value) => _written = _written.ContinueWith(_ => reader.WriteLine(value), TaskScheduler.Default);

    /// <summary>Gives him a moment for what he has not taken yet.</summary>
    public override void Flush() => Task.WaitAny([_written], MaxFlushTime);
}
