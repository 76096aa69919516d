using BenchmarkDotNet.Attributes;

namespace KivoChess.Engine.Benchmarks;

/// <summary>
/// Measures one frame of a full screen. Two things move on it, so that the whole screen is drawn again.
/// </summary>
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
        _screen.World.Clock.SetFixedStep(1 / 60.0);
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
