/*
 * Checks that adding to a list in a dictionary creates the list if it is missing or null.
 */
using KivoChess.Core;

namespace KivoChess.Spares.Tests;

public sealed class DictionaryExtTests
{
    [Fact]
    public void Dictionaries_of_lists_create_missing_lists()
    {
        Dictionary<string, List<int>> map = new() { ["null"] = null! };
        map.AddSafelyToList("null", 1);
        map.AddSafelyToList("new", 2);
        map.GetOrAddList("new").Add(3);
        Assert.Equal(
            [
                [1],
                [2, 3],
            ],
            map.Values
        );
        Assert.True(map.RemoveSafelyFromList("null", 1));
        // The emptied list keeps its key, and removing from an absent key does not add one.
        Assert.False(map.RemoveSafelyFromList("null", 1) || map.RemoveSafelyFromList("absent", 1));
        Assert.Equal(["null", "new"], map.Keys);
    }
}
