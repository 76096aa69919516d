/*
 * Loads templates of realistic size together with the shipped fonts and pictures, then checks
 * their layout and references. The constructor builds one bundle from the templates below, and a
 * folder supplies what the draft lacks. Tests copy a template, run frames where sizes must be
 * worked out, and compare the result with the numbers in the markup. Problems in the files appear
 * in the collected log, which has to stay empty.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Assets;

/// <summary>
/// Reads, copies and lays out a window with widgets and a chess piece, written like the game's own templates.
/// </summary>
public sealed class WindowTemplateTests : IDisposable
{
    /// <summary>
    /// Serves as the settings row and, with another size, as the text button. Users of it change
    /// the label through the node called Text, so that name has to stay.
    /// </summary>
    private const string Row = """
        <Template>
          <Box name="Row" size="0 52">
            <Image color="#FFFBF4" radius="12" takesTouches="true"/> <Button/>
            <Box name="Text" anchors="fill fill" inset="16 0 72 0"><Label font="text/body" size="16" color="#3A2F27" align="left middle"/></Box>
          </Box>
        </Template>
        """;

    /// <summary>
    /// The root is inactive, so a copy stays hidden until the test activates it. References such as
    /// help name a node, and the type of the field picks the component on it.
    /// </summary>
    private const string Settings = """
        <Template for="SettingsScreen" device="phone" orientation="portrait">
          <Box name="Settings" active="false" anchors="fill fill">
            <Canvas/> <Group/> <TouchGate enabled="false"/> <Image color="#F3EDE2" takesTouches="true"/>
            <SettingsScreen autolock="Page/Rows/Autolock/Switch" help="Page/Rows/Help" done="Header/Done">
              <shownWithNews> <Item>Page/Rows/News</Item> </shownWithNews>  </SettingsScreen>
            <Box name="Header" anchors="fill top" pivot="0.5 1" size="0 56">
              <Box name="Title" anchors="fill fill"><Label text="settings_title" font="text/title" size="20" color="#3A2F27"/></Box>
              <Use template="widgets/text-button" name="Done" anchors="right middle" pivot="1 0.5" at="-16 0"><Label on="Text" text="done"/></Use>
            </Box>
            <Box name="Page" anchors="fill fill" inset="16 64 16 0">
              <Clip/> <ScrollArea content="Rows" vertical="true"/>
              <Box name="Rows" anchors="fill top" pivot="0.5 1">
                <Stack axis="down" gap="8" spreadWidth="true"/> <Fit height="true"/>
                <Use template="widgets/setting-row" name="Autolock">
                  <Label on="Text" text="settings_autolock"/>
                  <Box name="Switch" anchors="right middle" pivot="1 0.5" at="-16 0" size="44 26"><Image color="#4C8DF6" radius="13"/><Switch/></Box>
                </Use>
                <Use template="widgets/setting-row" name="Help"><Label on="Text" text="settings_help"/></Use>
                <Use template="widgets/setting-row" name="News" active="false"><Label on="Text" text="settings_news"/></Use>
          </Box></Box></Box>
        </Template>
        """;

    private const string Piece = """
        <Template for="PieceView">
          <Node name="Piece">
            <Sprite picture="art/pieces/wP" size="0.23 0.23" order="16"/>
            <PieceView bubble="Bubble" lift="0.02"/>
            <Node name="Bubble" active="false" at="0.08 0.09"><Sprite picture="art/marks/bubble" size="0.1 0.1"/></Node>
          </Node>
        </Template>
        """;

    private readonly World _world = new(new());
    private readonly List<string> _errors = [];
    private readonly Bundle _bundle;

    public WindowTemplateTests()
    {
        _world.Log.Written += line => _errors.Add(line.ToString());
        // The button is the row with 80 40 in place of 0 52, a text that occurs once in the row. A
        // size changed there must be changed here too, or the button silently keeps the row's
        // size.
        _bundle = new(
            _world,
            new Draft(
                ("templates/widgets/setting-row.xml", Row),
                ("templates/widgets/text-button.xml", Row.Replace("0 52", "80 40")),
                ("templates/settings.phone.xml", Settings),
                ("templates/piece.xml", Piece),
                ("text/body.xml", """<Data type="FontStyle" faces="fonts/Inter-Regular"/>"""),
                ("text/title.xml", """<Data type="FontStyle" faces="fonts/Inter-Bold"/>""")
            )
            {
                // Asked only for files that the draft does not contain, so the templates above
                // take precedence over shipped ones with the same name.
                Others = new FolderFiles(_world.Files.Shipped),
            },
            app: null
        );
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_window_from_templates_has_the_right_layout_and_references()
    {
        var screen = _bundle.Load<SettingsScreen>("settings.phone").Copy();
        Assert.False(screen.Node.ActiveInTree);
        screen.Node.Active = true;
        // Sizes are read after a frame, once the layout has run for the activated window.
        _world.Frame();
        Assert.Empty(_errors);
        var rows = (Box)screen.Node.Find("Page/Rows")!;
        // The page's insets take 16 on both sides of 375, which leaves 343. The height is 112: two
        // rows of 52 and one gap of 8. The third row is inactive and takes no space.
        Assert.Equal(new Vector2(375 - 32, 2 * 52 + 8), rows.Size);
        // The row's own label has no text, so this proves that the Use element reached the label
        // inside it.
        Assert.Equal("settings_help", screen.Help.Node.GetBelow<Label>()!.Text);
        Assert.Equal("done", screen.Done.Node.GetBelow<Label>()!.Text);
        Assert.Same(rows.Find("Autolock/Switch"), screen.Autolock.Node);

        // Activating the only node in the list brings in the third row. After the next frame the
        // height is 3 * 52 + 2 * 8 = 172.
        Assert.Single(screen.ShownWithNews).Active = true;
        _world.Frame();
        Assert.Equal(3 * 52 + 2 * 8, rows.Size.Y);
    }

    [Fact]
    public void A_piece_is_in_world_units_and_shares_its_pictures()
    {
        var (one, other) = (_bundle.Load<PieceView>("piece").Copy(), _bundle.Load<PieceView>("piece").Copy());
        Assert.Empty(_errors);
        Assert.Same(one.Node.Find("Bubble"), one.Bubble);
        // The piece has no parent or offset here, so the bubble's position in the world equals the
        // one in its template.
        Assert.Equal(new Vector3(0.08f, 0.09f, 0), other.Bubble.WorldPosition);
        Assert.Equal((new DrawOrder(16), 0.02f), (one.Node.Get<Sprite>()!.Order, one.Lift));
        // Copies of a piece refer to the same picture object instead of loading one each.
        Assert.Same(one.Node.Get<Sprite>()!.Picture, other.Node.Get<Sprite>()!.Picture);
    }
}

/// <summary>
/// Needs no members: it only gives the autolock reference a component to find.
/// </summary>
public sealed class Switch : Component;

/// <summary>
/// The private fields are filled by the loader from the attributes bubble and lift. Renaming one
/// breaks templates that set it, and the compiler does not notice.
/// </summary>
public sealed class PieceView : Component
{
    [Authored]
    private Node _bubble = null!;

    [Authored]
    private float _lift;
    public Node Bubble => _bubble;
    public float Lift => _lift;
}

public sealed class SettingsScreen : Component
{
    [Authored]
    private Switch _autolock = null!;

    [Authored]
    private Button _help = null!;

    [Authored]
    private Button _done = null!;

    /// <summary>
    /// Filled from the Item paths in the template, which become nodes of the same copy.
    /// </summary>
    [Authored]
    private List<Node> _shownWithNews = [];
    public Switch Autolock => _autolock;
    public Button Help => _help;
    public Button Done => _done;
    public IReadOnlyList<Node> ShownWithNews => _shownWithNews;
}
