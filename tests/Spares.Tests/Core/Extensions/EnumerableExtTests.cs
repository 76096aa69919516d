/*
 * Checks how elements are selected from a sequence by a key or by a condition, including ties,
 * NaN, a single element, and empty or null input.
 */
using KivoChess.Core;

namespace KivoChess.Spares.Tests;

public sealed class EnumerableExtTests
{
    [Fact]
    public void Of_several_equal_elements_the_first_is_selected()
    {
        (string Name, int Key)[] all = [("a", 3), ("b", 7), ("c", 7), ("d", 1), ("e", 1)];
        Assert.Equal(("b", "d"), (all.MaxElement(one => one.Key).Name, all.MinElement(one => one.Key).Name));
        Assert.Equal(("b", "d"), (all.MaxElement(one => one.Key / 2f).Name, all.MinElement(one => one.Key / 2f).Name));
        Assert.Equal(("e", "a"), (all.MaxElement(one => one.Name).Name, all.MinElement(one => one.Name).Name));
        float[] keys = [float.NaN, 1, 2];
        // No comparison with NaN is true, so a NaN in first place is never replaced.
        Assert.Equal(float.NaN, keys.MaxElement(key => key));
        // A single element is returned without asking for its key.
        Assert.Equal(5, ((int[])[5]).MaxElement<int>(int (_) => throw new InvalidOperationException("not needed")));
        Assert.StartsWith(
            "no elements",
            Assert.Throws<ArgumentException>(() => Array.Empty<int>().MinElement(one => one)).Message
        );
        Assert.Throws<ArgumentNullException>("source", () => ((int[])null!).MinElement(one => one));
        Assert.Throws<ArgumentNullException>("predicate", () => all.MinElement((Func<(string, int), int>)null!));
    }

    [Fact]
    public void SelectByCondition_returns_the_last_element_that_replaced_another()
    {
        string[] words = ["a", "ccc", "bb", "ddd"];
        // "ccc" replaces "a"; "bb" is shorter and "ddd" only as long, so neither replaces it.
        Assert.Equal("ccc", words.SelectByCondition((best, next) => next.Length > best.Length));
        // If the condition never holds, the first element stays.
        Assert.Equal(("ddd", "a"), (words.SelectByCondition((_, _) => true), words.SelectByCondition((_, _) => false)));
    }
}
