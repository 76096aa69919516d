using BenchmarkDotNet.Attributes;

namespace KivoChess.Engine.Benchmarks;

/// <summary>One frame of a full screen on which two things move, so that all of it is drawn anew.</summary>
[MemoryDiagnoser]
public class Frames : IDisposable
{
    private FullScreen _screen = null!;

    [Params(true, false)]
    public bool Gpu { get; set; }

    [GlobalSetup]
    public void Prepare()
    {
        _screen = new(Gpu);
        _screen.World.Clock.StepBy(1 / 60.0);
        _screen.StartAnimations();
    }

    [GlobalCleanup]
    public void Dispose()
    {
        _screen.Dispose();
        GC.SuppressFinalize(this);
    }

    [Benchmark]
    public bool Frame() => _screen.World.Frame();
}
