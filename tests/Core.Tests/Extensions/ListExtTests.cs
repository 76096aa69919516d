/*
 * Checks the list helpers that take, pick, add and split. The taking calls change one shared list,
 * so each assertion depends on what the earlier calls left in it. The random picks are repeated
 * 500 times, which makes missing an eligible element very unlikely.
 */
namespace KivoChess.Core.Tests.Extensions;

public sealed class ListExtTests : WorldTest
{
    [Fact]
    public void Removing_a_missing_element_returns_the_default()
    {
        List<int> list = [1, 2, 3, 4];
        // The argument of GetValueAndRemove is an index: once 1 and 4 are gone, index 1 of [2, 3]
        // holds 3.
        Assert.Equal((1, 4, 3), (list.GetFirstAndRemove(), list.GetLastAndRemove(), list.GetValueAndRemove(1)));
        Assert.Equal((9, 9), (list.GetValueAndRemove(-1, 9), list.GetValueAndRemove(1, 9)));
        Assert.Equal([2], list);
        Assert.Equal((2, 0, 8), (list.GetLastAndRemove(), list.GetFirstAndRemove(), list.GetLastAndRemove(8)));
        Assert.Equal(7, list.Random(7));
    }

    [Fact]
    public void Every_matching_element_can_be_chosen_at_random()
    {
        List<int> list = [1, 2, 3, 4];
        Assert.Equal([1, 2, 3, 4], Enumerable.Range(0, 500).Select(_ => list.Random()).Distinct().Order());
        Assert.Equal([2, 4], Enumerable.Range(0, 500).Select(_ => list.Random(one => one % 2 == 0)).Distinct().Order());
        Assert.Equal(-1, list.Random(one => one > 4, -1));
    }

    [Fact]
    public void Elements_are_added_only_once_and_lists_are_split_into_copies()
    {
        List<string> list = [];
        Assert.True(list.AddOnce("a"));
        Assert.False(list.AddOnce("a") || list.AddOnce(null));
        // The condition is tested on the element already present: "a" fails each == "b", so
        // nothing is added, but passes each == "a".
        Assert.False(list.AddOnce("b", each => each == "b"));
        Assert.True(list.AddOnce("b", each => each == "a"));
        Assert.Equal(["a", "b"], list);

        List<int> numbers = [1, 2, 3, 4, 5];
        Assert.Equal(
            [
                [1, 2],
                [3, 4],
                [5],
            ],
            numbers.SplitList(2)
        );
        Assert.Empty(new List<int>().SplitList(2));
        // The result isn't enumerated, so the exception must come from the call itself.
        Assert.Throws<ArgumentOutOfRangeException>(() => numbers.SplitList(0));
    }
}
