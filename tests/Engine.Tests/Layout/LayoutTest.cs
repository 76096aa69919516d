/*
 * Supplies the page and the boxes that the layout tests share. Text creates a box and leaves its
 * length to SetLetters, which tests call again to change it.
 */
namespace KivoChess.Engine.Tests.Layout;

/// <summary>Base class of tests with a page of 300 x 600 units, whose boxes are laid out.</summary>
public abstract class LayoutTest : WorldTest
{
    private protected readonly Box Page;

    protected LayoutTest() => Page = new("page") { ExtraSize = new(300, 600) };

    private protected static Box Column(string name, Box parent)
    {
        // Children start at the top and are centred across, so one of 10 in 100 begins at 45.
        var box = new Box(name, parent) { ExtraSize = new(100, 100) };
        box.Add<Stack>().Align = new(0.5f, 1);
        return box;
    }

    private protected static Box Text(Box parent, int letters)
    {
        var text = new Box("text", parent);
        SetLetters(text, letters);
        return text;
    }

    private protected static void SetLetters(Box box, int count)
    {
        (box.Get<Letters>() ?? box.Add<Letters>()).Count = count;
        box.World.Layout.Changed(box);
    }
}
