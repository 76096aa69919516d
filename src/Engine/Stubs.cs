#pragma warning disable
namespace KivoChess.Engine;
// Each of these is replaced by the real class of its room: whoever brings that class deletes the line here.
internal sealed class Renderer(World world) { public void ListChanged() { } public void LookChanged() { } public bool DrawIfChanged() => false; }
internal sealed class TweenRunner(World world) { public void Run() { } }
internal sealed class RoutineRunner(World world) { public Routine? Start(IEnumerator<Wait> steps, Component? owner) => null; public void StopOwnedBy(Component owner) { } public void Run() { } public void RunEndOfFrame() { } }
public sealed class Routine { }
public readonly struct Wait { }
public sealed class Log { public void Info(string text) { } public void Warn(string text) { } public void Error(string text) { } public void Error(Exception problem, object? source = null) => throw new InvalidOperationException(source?.ToString(), problem); }
public static class NotYet { extension(World world) { public Camera Camera => world.Shared<Camera>(); public Screen Screen => world.Shared<Screen>(); public Clock Clock => world.Shared<Clock>(); } }
public sealed class Camera { public float Size { get; set { field = value; Changed?.Invoke(); } } = 5; public System.Numerics.Vector3 Position { get; set { field = value; Changed?.Invoke(); } } public System.Numerics.Vector2 Pixels { get; set { field = value; Changed?.Invoke(); } } = new(1080, 2340); public System.Numerics.Vector2 ViewSize => new(2 * Size * Pixels.X / Pixels.Y, 2 * Size); internal event Action? Changed; }
public sealed class Screen { public System.Numerics.Vector2 Pixels => new(1080, 2340); public Rect SafeArea => new(0, 100, 1080, 2040); public event Action? Turned; }
public sealed class Clock { public float RealDelta = 1 / 60f; }
public readonly record struct DrawOrder(int Order);
public interface IDrag { void OnDragBegin(Pointer pointer); void OnDrag(Pointer pointer); void OnDragEnd(Pointer pointer); }
public interface IWheel { void OnWheel(Pointer pointer); }
public sealed class Pointer { public System.Numerics.Vector2 Position, PressedAt, Wheel; public Func<bool> Above = () => false; public bool HandOn() => Above(); public System.Numerics.Vector2 In(Box box) => box.ToLocal(new(Position, 0)); }
