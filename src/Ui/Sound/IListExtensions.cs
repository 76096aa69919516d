using KivoChess.Engine;

namespace KivoChess.Ui;

public static class IListExtensions
{
    /// <summary>Puts a list into another order in which nothing stays where it was, so that no clip follows itself at the same place.</summary>
    public static void Shuffle<T>(this IList<T>? list)
    {
        for (var i = (list?.Count ?? 0) - 1; i > 0; i--)
        {
            var j = World.Current.Random.Next(i);
            (list![i], list[j]) = (list[j], list[i]);
        }
    }
}
