#pragma warning disable
namespace KivoChess.Engine;
// Each of these is replaced by the real class of its room: whoever brings that class deletes the line here.
internal sealed class Renderer(World world) { public void ListChanged() { } public void LookChanged() { } public bool DrawIfChanged() => false; }
internal sealed class LayoutRunner(World world) { public void Changed(Node node) { } public void Run() { } public void LayOutNow(Box box) { } }
public sealed record LogLine(string Text);
public sealed class Log { public event Action<LogLine>? Written; public void Info(string text) { } public void Warn(string text) { } public void Error(string text) { } public void Error(Exception problem, object? source = null) { if (Written is null) throw new InvalidOperationException(source?.ToString(), problem); Written($"{problem.GetType().Name}: {problem.Message} [{source}]" is var text ? new(text) : null!); } }
public sealed class Clock
{
    private double _step = 1 / 60.0;
    public double Now { get; private set; }
    public double RealNow { get; private set; }
    public float Delta { get; private set; }
    public float RealDelta { get; private set; }
    public float Speed { get; set; } = 1;
    public int Frame { get; private set; }
    public void StepBy(double seconds) => _step = seconds;
    public void Advance() { RealNow += _step; RealDelta = (float)Math.Clamp(_step, 1e-4, 1 / 3.0); Delta = RealDelta * Speed; Now += Delta; Frame++; }
}
