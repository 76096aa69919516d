/*
 * Compares the steps of saving and loading one invented game: conversion to and from bytes, the
 * same with the disk, and a deferred write. Prepare must run first, because the reading benchmarks
 * need the bytes and the file that it creates in a temporary folder.
 */
using BenchmarkDotNet.Attributes;
using KivoChess.Engine;
using KivoChess.Match;

namespace KivoChess.Core.Benchmarks;

/// <summary>
/// Measures how long it takes to save and load a game. The game is saved after every move, between two frames.
/// </summary>
[MemoryDiagnoser]
public class SavedGames : IDisposable
{
    private readonly string _home = Directory.CreateTempSubdirectory("kivochess").FullName;
    /// <summary>
    /// The moves only need to fill the file and need not be legal. Move 10, for example, goes from
    /// 10 to 70 % 64 = 6.
    /// </summary>
    private readonly GameSave _game = new()
    {
        Moves =
        [
            .. Enumerable
                .Range(0, 120)
                .Select(i => new SerializedMove { StartRawValue = i % 64, EndRawValue = i * 7 % 64 }),
        ],
        Balance = "default",
    };

    private byte[] _bytes = [];
    private Files _files = null!;
    private FileBinaryDataProvider _store = null!;

    [GlobalSetup]
    public void Prepare()
    {
        _bytes = Write();
        _files = new Files(_home);
        _store = new FileBinaryDataProvider(_files, FileDataType.GameSave, "");
        // ReadFromDisk looks for this same name.
        _store.SaveData("game_save", _bytes);
    }

    [GlobalCleanup]
    public void Dispose()
    {
        // The folder is deleted only after the object that works in it is disposed.
        _files.Dispose();
        Directory.Delete(_home, recursive: true);
        GC.SuppressFinalize(this);
    }

    [Benchmark]
    public byte[] Write() => GameSaveGeneratedContainer.SerializeContainer(_game);

    [Benchmark]
    public GameSave Read() => GameSaveGeneratedContainer.DeserializeContainer(_bytes);

    /// <summary>
    /// Includes the conversion to bytes, so subtract Write to get the cost of the disk alone.
    /// </summary>
    [Benchmark]
    public bool WriteToDisk() => _store.SaveData("game_save", Write());

    /// <summary>Measures the time for which the game has to wait.</summary>
    [Benchmark]
    public void WriteSoon() => _files.WriteSoon("game_save", Write());

    [Benchmark]
    public GameSave? ReadFromDisk() =>
        _store.GetData("game_save", out byte[]? bytes) ? GameSaveGeneratedContainer.DeserializeContainer(bytes) : null;
}
