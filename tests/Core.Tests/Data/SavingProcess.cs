using System.Runtime.InteropServices;
using KivoChess.Engine;

namespace KivoChess.Core.Tests;

/// <summary>A program that saves one game after another and prints the number of each, until it is killed.</summary>
public static class SavingProcess
{
    public const string Key = "game_save";

    public static void Main(string[] args)
    {
        var store = Store(args[0]);
        for (int saved = 1; saved < 10_000; saved++)
        {
            if (!store.SaveData(Key, Game(saved)))
                throw new IOException("The game could not be saved");
            Console.WriteLine(saved);
        }
    }

    public static FileBinaryDataProvider Store(string home) => new(new Files(home), FileDataType.GameSave, "");

    /// <summary>Returns a long game, so that saving it takes some time.</summary>
    public static byte[] Game(int number) =>
        MemoryMarshal.AsBytes<int>(Enumerable.Repeat(number, 20_000).ToArray()).ToArray();
}
