#pragma warning disable
namespace KivoChess.Engine;
// Each of these is replaced by the real class of its room: whoever brings that class deletes the line here.
internal sealed class Renderer(World world) { public void ListChanged() { } public void LookChanged() { } public bool DrawIfChanged() => false; }
internal sealed class LayoutRunner(World world) { public void Changed(Node node) { } public void Run() { } public void LayOutNow(Box box) { } }
public sealed class Log { public void Info(string text) { } public void Warn(string text) { } public void Error(string text) { } public void Error(Exception problem, object? source = null) => throw new InvalidOperationException(source?.ToString(), problem); }
public sealed class Clock { public double Now { get; set; } public double RealNow { get; set; } public float Delta { get; set; } = 1 / 60f; public float RealDelta { get; set; } = 1 / 60f; public int Frame { get; set; } public void Advance() { Frame++; Now += Delta; RealNow += RealDelta; } }
