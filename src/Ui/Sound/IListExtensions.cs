using KivoChess.Engine;

namespace KivoChess.Ui;

public static class IListExtensions
{
    /// <summary>
    /// Shuffles a list so that no item keeps its position. This makes each round of a playlist different.
    /// </summary>
    public static void Shuffle<T>(this IList<T>? list)
    {
        for (var i = (list?.Count ?? 0) - 1; i > 0; i--)
        {
            var j = World.Current.Random.Next(i);
            (list![i], list[j]) = (list[j], list[i]);
        }
    }
}
