using BenchmarkDotNet.Attributes;
using KivoChess.Core.Tests;
using KivoChess.Engine;

namespace KivoChess.Core.Benchmarks;

/// <summary>The board saves the game after every move, between two frames.</summary>
[MemoryDiagnoser]
public class SavedGames
{
    private readonly string _home = Directory.CreateTempSubdirectory("kivochess").FullName;
    private readonly GameSave _game = new()
    {
        Moves = [.. Enumerable.Range(0, 120).Select(i => new SerializedMove { StartRawValue = i % 64, EndRawValue = i * 7 % 64 })],
        Balance = "default",
    };

    private byte[] _bytes = [];
    private FileBinaryDataProvider _store = null!;

    [GlobalSetup]
    public void Prepare()
    {
        _bytes = Write();
        _store = new FileBinaryDataProvider(new Files(_home), FileDataType.GameSave, "");
        _store.SaveData("game_save", _bytes);
    }

    [GlobalCleanup]
    public void CleanUp() => Directory.Delete(_home, recursive: true);

    [Benchmark]
    public byte[] Write() => GameSaveGeneratedContainer.SerializeContainer(_game);

    [Benchmark]
    public GameSave Read() => GameSaveGeneratedContainer.DeserializeContainer(_bytes);

    [Benchmark]
    public bool WriteToDisk() => _store.SaveData("game_save", Write());

    [Benchmark]
    public GameSave? ReadFromDisk() =>
        _store.GetData("game_save", out byte[]? bytes) ? GameSaveGeneratedContainer.DeserializeContainer(bytes) : null;
}
