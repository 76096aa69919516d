#pragma warning disable
namespace KivoChess.Engine;
// Each of these is replaced by the real class of its room: whoever brings that class deletes the line here.
internal sealed class Renderer(World world) { public void ListChanged() { } public void LookChanged() { } public bool DrawIfChanged() => false; }
internal sealed class LayoutRunner(World world) { public void Changed(Node node) { } public void Run() { } public void LayOutNow(Box box) { } }
internal sealed class TweenRunner(World world) { public void Run() { } }
internal sealed class RoutineRunner(World world) { public Routine? Start(IEnumerator<Wait> steps, Component? owner) => null; public void StopOwnedBy(Component owner) { } public void Run() { } public void RunEndOfFrame() { } }
public sealed class Routine { }
public readonly struct Wait { }
public sealed class Log { public void Info(string text) { } public void Warn(string text) { } public void Error(string text) { } public void Error(Exception problem, object? source = null) => throw new InvalidOperationException(source?.ToString(), problem); }
