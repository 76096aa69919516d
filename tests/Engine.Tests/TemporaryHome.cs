namespace KivoChess.Engine.Tests;

/// <summary>A separate folder for one test.</summary>
public sealed class TemporaryHome : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("kivo").FullName;

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
