/*
 * Describes stacks in a small text notation, lays them out and compares the result, again as text,
 * with the expected places. Build turns words into settings and children, AddChild gives a child
 * its sizes, and Along writes each child back as "start+size" in one direction. The two tables run
 * each case for a row and a column, so both directions must keep the same rules. The last test
 * uses random stacks to check that earlier sizes leave no trace in the layout.
 */
using System.Globalization;
using FsCheck;
using FsCheck.Fluent;

namespace KivoChess.Engine.Tests.Layout;

/// <summary>
/// Tests how a stack shares out its space. Children are written as "min/preferred/flexible", or as one number for a
/// fixed size.
/// </summary>
public sealed class StackTests : IDisposable
{
    /// <summary>
    /// The test runner creates a new instance for each case of a table, so those cases do not share
    /// a world. The random cases run inside one test and do share it.
    /// </summary>
    private readonly World _world = new(new());

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Three cases worked out. For "50 0/0/1 0/20/2", 200 - 70 = 130 is left and is shared 1 to 2,
    /// which gives 43.33 and 20 + 86.67. For "0/100 50/150" in 150, the minimums take 50 and the
    /// other 100 are half of the 200 wanted beyond them, so each child grows half way. For "20 60
    /// spread keep align=0.5", each child gets 60 more room but keeps its size in the middle of it.
    /// </summary>
    [Theory]
    [InlineData("own sizes are kept and stay at the beginning", 200, "30 50", "0+30 30+50")]
    [InlineData("gaps lie between children only", 200, "30 50 20 gap=10", "0+30 40+50 100+20")]
    [InlineData("padding moves the beginning", 200, "30 50 start=15 end=5", "15+30 45+50")]
    [InlineData(
        "what is left over goes to the flexible ones, by their share",
        200,
        "50 0/0/1 0/20/2",
        "0+50 50+43.33 93.33+106.67"
    )]
    [InlineData(
        "flexible children fill exactly up to the padding",
        200,
        "50 0/0/1 start=10 end=20 gap=10",
        "10+50 70+110"
    )]
    [InlineData(
        "too little for all preferred sizes: growth from the minimum in proportion",
        150,
        "0/100 50/150",
        "0+50 50+100"
    )]
    [InlineData("fixed sizes do not shrink for others", 100, "40 0/200", "0+40 40+60")]
    [InlineData("too little even for the minimums: the rest stands out", 50, "40 30/60", "0+40 40+30")]
    [InlineData("a minimum above the preferred size wins", 200, "80/20/0", "0+80")]
    [InlineData("spread gives everyone a share of the rest", 200, "20 60 spread", "0+80 80+120")]
    [InlineData("spread respects larger shares", 200, "20 0/0/2 spread", "0+80 80+120")]
    [InlineData("in the middle", 200, "20 60 align=0.5", "60+20 80+60")]
    [InlineData("at the end", 200, "20 60 align=1 end=10", "110+20 130+60")]
    [InlineData("children that keep their size are spread evenly", 200, "20 60 spread keep align=0.5", "30+20 110+60")]
    [InlineData("nothing in it", 200, "", "")]
    public void Rows_and_columns_share_out_their_space_by_the_same_rules(
        string rule,
        float room,
        string children,
        string expected
    )
    {
        foreach (var axis in (Axis[])[Axis.Right, Axis.Down])
        {
            var stack = Build(axis, room, children);
            stack.LayOutNow();
            // The message names the direction and the rule, because one case covers both
            // directions and the plain texts would not tell which one failed.
            Assert.True(
                expected == Along(stack, axis),
                $"{axis}: {rule}: expected {expected}, was {Along(stack, axis)}"
            );
        }
    }

    [Theory]
    [InlineData("own sizes are kept", "30", 0, 30)]
    [InlineData("preferred size, if there is room", "10/60", 0, 60)]
    [InlineData("no more than there is", "10/500", 0, 100)]
    [InlineData("never less than the minimum", "130/500", 0, 130)]
    [InlineData("flexible fills", "10/20/1", 0, 100)]
    [InlineData("spread fills", "30 spread", 0, 100)]
    [InlineData("aligned", "30 align=0.5", 35, 30)]
    public void Across_its_direction_a_stack_sizes_and_aligns_each_child_separately(
        string rule,
        string child,
        float start,
        float size
    )
    {
        foreach (var axis in (Axis[])[Axis.Right, Axis.Down])
        {
            var stack = Build(axis, 100, child);
            // Build has set the hints, spread and alignment for the measured direction. Turning
            // the stack afterwards makes that direction the one across it, so the same notation
            // can be used here.
            stack.Get<Stack>()!.Axis = axis == Axis.Right ? Axis.Down : Axis.Right;
            stack.LayOutNow();
            Assert.True(Along(stack, axis) == $"{start}+{size}", $"{axis}: {rule}: was {Along(stack, axis)}");
        }
    }

    [Fact]
    public void The_layout_depends_only_on_the_current_size()
    {
        // A child has either three numbers or one fixed size. The preferred size may be below the
        // minimum, and the whole-number division turns 0 to 60 into shares from 0 to 3, so that
        // children without a share are common too.
        var child = Gen.Choose(0, 60)
            .Three()
            .Select(it => $"{it.Item1}/{it.Item2}/{it.Item3 / 20}")
            .Or(Gen.Choose(0, 90).Select(size => $"{size}"));
        var cases = child.ListOf().Zip(Gen.Choose(0, 400).Two()).ToArbitrary();
        Prop.ForAll(cases, it =>
            {
                var (children, (room, other)) = it;
                // An even room also switches spreading on, so both modes are tried. The choice
                // depends only on the room, which keeps a failing case repeatable.
                var stack = Build(
                    Axis.Right,
                    room,
                    string.Join(' ', children) + (room % 2 == 0 ? " spread gap=3" : " gap=3")
                );
                // The widths are noted at the first size, then the stack goes to another size and
                // back. The frame between is needed: without it the other size would never be laid
                // out and could leave no trace.
                stack.LayOutNow();
                var first = Along(stack, Axis.Right);
                stack.SetSize(Axis.Horizontal, other);
                _world.Frame();
                foreach (var child in stack.Children.OfType<Box>())
                    child.SetSize(Axis.Vertical, 7); // heights must not affect the widths
                stack.SetSize(Axis.Horizontal, room);
                _world.Frame();
                Assert.Equal(first, Along(stack, Axis.Right));
                // The cases share one world, so a stack that stayed would be laid out again in the
                // frames of all later cases.
                stack.Destroy();
            })
            .QuickCheckThrowOnFailure();
    }

    /// <summary>
    /// Reads the words from left to right and adds the children in that order. Settings act along
    /// the given direction: for a column, "align=1" means the lower end and becomes 0 in Align,
    /// whose vertical values count upwards, and "start" and "end" become the padding at the top and
    /// bottom.
    /// </summary>
    private static Box Build(Axis axis, float room, string children)
    {
        // The box is as high as it is wide, so the same number is the room in either direction.
        var box = new Box("stack") { ExtraSize = new(room) };
        var stack = box.Add<Stack>();
        stack.Axis = axis;
        var across = axis == Axis.Right;
        foreach (var word in children.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word == "spread")
            {
                if (across)
                    stack.SpreadWidth = true;
                else
                    stack.SpreadHeight = true;
            }
            else if (word == "keep")
            {
                if (across)
                    stack.SizesWidth = false;
                else
                    stack.SizesHeight = false;
            }
            else if (word.StartsWith("gap=", StringComparison.Ordinal))
                stack.Gap = Number(word[4..]);
            else if (word.StartsWith("align=", StringComparison.Ordinal))
                stack.Align = across ? new(Number(word[6..]), 0) : new(0, 1 - Number(word[6..]));
            else if (word.StartsWith("start=", StringComparison.Ordinal))
                stack.Padding = across
                    ? stack.Padding with
                    {
                        Left = Number(word[6..]),
                    }
                    : stack.Padding with
                    {
                        Top = Number(word[6..]),
                    };
            else if (word.StartsWith("end=", StringComparison.Ordinal))
                stack.Padding = across
                    ? stack.Padding with
                    {
                        Right = Number(word[4..]),
                    }
                    : stack.Padding with
                    {
                        Bottom = Number(word[4..]),
                    };
            else
                AddChild(box, axis, word.Split('/').Select(Number).ToArray());
        }
        return box;
    }

    private static void AddChild(Box parent, Axis axis, float[] sizes)
    {
        var child = new Box("child", parent);
        // A single number becomes the child's own size in both directions, with no hint. The
        // return also protects the code below, which reads a second number.
        if (sizes.Length == 1)
        {
            child.ExtraSize = new(sizes[0]);
            return;
        }
        var hint = child.Add<SizeHint>();
        // A missing share is passed on as -1, which differs from a written 0 as in "80/20/0".
        var flexible = sizes.Length > 2 ? sizes[2] : -1;
        if (axis == Axis.Right)
        {
            hint.MinWidth = sizes[0];
            hint.PreferredWidth = sizes[1];
            hint.FlexibleWidth = flexible;
        }
        else
        {
            hint.MinHeight = sizes[0];
            hint.PreferredHeight = sizes[1];
            hint.FlexibleHeight = flexible;
        }
    }

    /// <summary>
    /// Place gives left, top, width and height in this order, so a row reads the numbers 0 and 2
    /// and a column 1 and 3.
    /// </summary>
    private static string Along(Box stack, Axis axis) =>
        string.Join(
            ' ',
            stack
                .Children.OfType<Box>()
                .Select(child =>
                {
                    var numbers = child.Place().Split(' ');
                    return axis == Axis.Right ? $"{numbers[0]}+{numbers[2]}" : $"{numbers[1]}+{numbers[3]}";
                })
        );

    /// <summary>
    /// The notation has a decimal point, which the language settings of the machine must not
    /// change.
    /// </summary>
    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
