using BenchmarkDotNet.Attributes;

namespace KivoChess.Engine.Benchmarks;

/// <summary>Measures how long it takes to replace a saved game or settings file.</summary>
[MemoryDiagnoser]
public class WritingFiles : IDisposable
{
    private readonly DirectoryInfo _home = Directory.CreateTempSubdirectory("kivo");
    private readonly byte[] _content = new byte[4096];
    private Files _files = null!;

    [GlobalSetup]
    public void Prepare() => _files = new(_home.FullName);

    [GlobalCleanup]
    public void Dispose()
    {
        _files.Dispose();
        _home.Delete(recursive: true);
        GC.SuppressFinalize(this);
    }

    [Benchmark]
    public void Write() => _files.Write("save", _content);
}
