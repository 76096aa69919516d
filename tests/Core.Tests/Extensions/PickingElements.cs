/*
 * Checks the helpers that pick, take, add and split elements, and those that keep lists inside a
 * dictionary. Picks by key must settle ties and odd input in a fixed way, while taking from a list
 * falls back to a default where no element exists. Several tests reuse one collection from line to
 * line, so their assertions can't be reordered.
 */
namespace KivoChess.Core.Tests.Extensions;

public sealed class PickingElements : WorldTest
{
    [Fact]
    public void The_first_of_the_greatest_or_least_is_picked()
    {
        (string Name, int Key)[] all = [("a", 3), ("b", 7), ("c", 7), ("d", 1), ("e", 1)];
        // Keys 7 and 1 each occur twice; the earlier holder wins, so "b" beats "c" and "d" beats
        // "e".
        Assert.Equal(("b", "d"), (all.MaxElement(one => one.Key).Name, all.MinElement(one => one.Key).Name));
        Assert.Equal(("b", "d"), (all.MaxElement(one => one.Key / 2f).Name, all.MinElement(one => one.Key / 2f).Name));
        Assert.Equal(("e", "a"), (all.MaxElement(one => one.Name).Name, all.MinElement(one => one.Name).Name));
        float[] keys = [float.NaN, 1, 2];
        // A leading NaN stays chosen because no later key displaces it. The default float comparer
        // ranks NaN below 1, so using it here would give 2.
        Assert.Equal(float.NaN, keys.MaxElement(key => key));
        // With a single element the key function must not be called, since there is nothing to
        // compare.
        Assert.Equal(5, ((int[])[5]).MaxElement<int>(int (_) => throw new InvalidOperationException("not needed")));
        Assert.StartsWith("no elements", Assert.Throws<ArgumentException>(() => Array.Empty<int>().MinElement(one => one)).Message);
        Assert.Throws<ArgumentNullException>("source", () => ((int[])null!).MinElement(one => one));
        Assert.Throws<ArgumentNullException>("predicate", () => all.MinElement((Func<(string, int), int>)null!));
    }

    [Fact]
    public void A_condition_on_neighbours_picks_the_last_that_replaced_another()
    {
        string[] words = ["a", "ccc", "bb", "ddd"];
        // Each word is compared with the one kept so far, not with its direct neighbour: "ddd" is
        // longer than "bb" but not than the kept "ccc".
        Assert.Equal("ccc", words.SelectByCondition((best, next) => next.Length > best.Length));
        Assert.Equal(("ddd", "a"), (words.SelectByCondition((_, _) => true), words.SelectByCondition((_, _) => false)));
    }

    [Fact]
    public void Taking_from_a_list_never_fails()
    {
        List<int> list = [1, 2, 3, 4];
        Assert.Equal((1, 4, 3), (list.GetFirstAndRemove(), list.GetLastAndRemove(), list.GetValueAndRemove(1)));
        // Indexes -1 and 1 both lie outside [2], so the given default comes back and the list
        // stays as it was.
        Assert.Equal((9, 9), (list.GetValueAndRemove(-1, 9), list.GetValueAndRemove(1, 9)));
        Assert.Equal([2], list);
        Assert.Equal((2, 0, 8), (list.GetLastAndRemove(), list.GetFirstAndRemove(), list.GetLastAndRemove(8)));
        Assert.Equal(7, list.Random(7));
    }

    [Fact]
    public void Picks_by_chance_reach_every_element_that_fits()
    {
        List<int> list = [1, 2, 3, 4];
        Assert.Equal([1, 2, 3, 4], Enumerable.Range(0, 500).Select(_ => list.Random()).Distinct().Order());
        Assert.Equal([2, 4], Enumerable.Range(0, 500).Select(_ => list.Random(one => one % 2 == 0)).Distinct().Order());
        Assert.Equal(-1, list.Random(one => one > 4, -1));
    }

    [Fact]
    public void Lists_are_added_to_once_and_split_into_copies()
    {
        List<string> list = [];
        Assert.True(list.AddOnce("a"));
        Assert.False(list.AddOnce("a") || list.AddOnce(null));
        Assert.False(list.AddOnce("b", each => each == "b"));
        Assert.True(list.AddOnce("b", each => each == "a"));
        Assert.Equal(["a", "b"], list);

        List<int> numbers = [1, 2, 3, 4, 5];
        Assert.Equal([[1, 2], [3, 4], [5]], numbers.SplitList(2));
        Assert.Empty(new List<int>().SplitList(2));
        // A size of 0 is rejected at the call, before the result is enumerated.
        Assert.Throws<ArgumentOutOfRangeException>(() => numbers.SplitList(0));
    }

    [Fact]
    public void Maps_of_lists_make_their_lists_when_needed()
    {
        // The key exists but holds null, which the add must treat like a missing list.
        Dictionary<string, List<int>> map = new() { ["null"] = null! };
        map.AddSafelyToList("null", 1);
        map.AddSafelyToList("new", 2);
        // The returned list is the stored one, so adding 3 to it shows up in the map.
        map.GetOrAddList("new").Add(3);
        Assert.Equal([[1], [2, 3]], map.Values);
        Assert.True(map.RemoveSafelyFromList("null", 1));
        Assert.False(map.RemoveSafelyFromList("null", 1) || map.RemoveSafelyFromList("absent", 1));
        // Removal leaves the emptied list under its key and creates no entry for "absent".
        Assert.Equal(["null", "new"], map.Keys);
    }
}
