/*
 * Tests how template and data files become nodes, components and shared data objects. A test
 * writes its files into a Draft, loads them through a bundle and mostly works on a copy, because
 * the loaded object is itself the template and stays asleep. Faults in these bundles are logged
 * instead of thrown, so the constructor collects the log and tests compare it with the exact
 * messages expected. An empty list is therefore a check of its own, and its place in a test
 * matters once a later step logs something.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Assets;

public sealed class TemplateReaderTests : IDisposable
{
    private readonly World _world = new(new());
    private readonly List<string> _errors = [];

    public TemplateReaderTests() => _world.Log.Written += line => _errors.Add(line.Text);

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Without an app bundle this acts like the game's own files: a fault is logged and an asset is
    /// still returned, and types without PackSafe may be used.
    /// </summary>
    private Bundle Own(params (string, string)[] files) => new(_world, new Draft(files), app: null);

    /// <summary>
    /// Paths start at the node of the component that holds them: one dot is that node, two dots are
    /// its parent, and a leading slash starts at the root. BundleDamageTests uses this text too and
    /// supplies its own data/plan.
    /// </summary>
    internal const string House = """
        <Template for="Lamp">
          <Box name="House" anchors="fill top" pivot="0.5 1" size="0 56" inset="16 4 16 4">
            <Lamp text="porch" color="#FF000080" order="3" day="friday" keys="alt shift" size="2 3" watts="60" dimming="inQuad" partner="Hall/Niche" place="."
                  light="Hall" row="Hall, Hall/Niche" numbers="1,2,3" enabled="false" plan="data/plan"/>
            <Node name="Hall" at="1 2 3" turn="90" scale="-1 1">
              <Lamp place="/Hall">
                <wires> <Item colour="red" end="Niche"/> <Item><colour>blue</colour></Item> </wires>
              </Lamp>
              <Node name="Niche" active="false"><Lamp partner=".."/></Node>
            </Node>
          </Box>
        </Template>
        """;

    [Fact]
    public void All_kinds_of_fields_are_read_and_references_in_a_copy_point_into_the_copy()
    {
        var bundle = Own(("templates/house.xml", House), ("data/plan.xml", """<Data type="Plan" rooms="7"/>"""));
        var original = bundle.Load<Lamp>("house");
        // The template can be searched like a live tree, but its components have not been woken.
        Assert.False(original.Woken || original.Node.GetBelow<ILight>() is not Lamp);
        // This value and the listener below are not authored. They are set so that the checks
        // further down can show that copies leave them out.
        original.Service = "electrician";
        original.Burnt += () => { };

        var first = original.Copy();
        // Live objects can be copied like templates.
        var copy = first.Copy(new Box("street") { ExtraSize = new(100, 100) });
        // Checked after both copies, so it covers faults in loading and in copying.
        Assert.Empty(_errors);
        var hall = copy.Node.Find("Hall")!;
        // The nodes are looked up in the second copy. References that still pointed into the
        // template or the first copy would fail the comparisons below.
        var niche = copy.Node.Find("Hall/Niche")!;
        Assert.Equal(
            (
                "porch",
                Color.FromBytes(255, 0, 0, 128),
                3,
                DayOfWeek.Friday,
                ConsoleModifiers.Alt | ConsoleModifiers.Shift,
                60f,
                new Vector2(2, 3)
            ),
            (copy.Text, copy.Color, copy.Order, copy.Day, copy.Keys, copy.Watts, copy.Size)
        );
        // inQuad squares its input, and 0.5 squared is 0.25.
        Assert.Equal(0.25f, copy.Dimming(0.5f));
        Assert.Equal([1, 2, 3], copy.Numbers);
        Assert.Same(niche.Get<Lamp>(), copy.Partner);
        Assert.Same(hall.Get<Lamp>(), copy.Light);
        Assert.Equal([hall.Get<Lamp>()!, niche.Get<Lamp>()!], copy.Row);
        // The lamps in the list are matched to the copy, and the list itself is new too. Sharing
        // it would let a change in one copy show in the other.
        Assert.NotSame(first.Row, copy.Row);
        Assert.Same(hall, hall.Get<Lamp>()!.Place);
        Assert.Same(niche, hall.Get<Lamp>()!.Wires[0].End);
        Assert.Equal(("red", "blue"), (hall.Get<Lamp>()!.Wires[0].Colour, hall.Get<Lamp>()!.Wires[1].Colour));
        // The reference inside the struct was changed for the copy only. The template's wire still
        // ends at its own node.
        Assert.NotSame(niche, original.Node.Find("Hall")!.Get<Lamp>()!.Wires[0].End);
        // Data is shared by template and copies, unlike nodes and components.
        Assert.Same(bundle.Load<Plan>("data/plan"), copy.Plan);
        Assert.Equal(7, copy.Plan!.Rooms);

        Assert.Equal((null, false, false), (copy.Service, copy.IsHeard, copy.Enabled));
        // The first lamp is woken although it is disabled, so Enabled does not matter here. The
        // lamp in the niche is not, because its node is inactive.
        Assert.Equal((true, true, false), (copy.Woken, hall.Get<Lamp>()!.Woken, niche.Get<Lamp>()!.Woken));
        Assert.Equal((new Vector3(1, 2, 3), 90f, new Vector2(-1, 1)), (hall.Position, hall.Turn, hall.Scale));
        // The parent is 100 wide and the insets take 16 on both sides, which leaves 68. The pivot
        // 0.5 1 then puts the corner at -0.5 * 68 = -34 and -1 * 56 = -56.
        Assert.Equal(new Rect(-34, -56, 68, 56), copy.Box.Rect);
    }

    /// <summary>
    /// Within Use, an element with on changes a component or box that the used template already
    /// has, and one without it is added. Attributes of Use itself change the root, here its name
    /// and position.
    /// </summary>
    [Fact]
    public void A_template_can_change_and_extend_another_one_that_it_uses()
    {
        var bundle = Own(
            (
                "templates/row.xml",
                """<Template><Box name="Row" size="10 5"><Lamp text="row"/><Box name="Text"><Lamp text="text" watts="5"/></Box></Box></Template>"""
            ),
            (
                "templates/page.xml",
                """
                <Template><Box name="Page">
                  <Lamp partner="Help/Text"/>
                  <Use template="row" name="Help" at="3 4">
                    <Lamp on="Text" text="help"/>
                    <Box on="Text" size="7 7"><Node name="Dot"/></Box>
                    <Node name="Arrow"/>
                  </Use>
                  <Use template="row"/>
                </Box></Template>
                """
            )
        );
        var page = bundle.Load<Node>("page").Copy();
        Assert.Empty(_errors);
        var help = (Box)page.Find("Help")!;
        // The size comes from the row and the offset from the page, so values that Use does not
        // mention are kept.
        Assert.Equal((new Vector2(10, 5), new Vector2(3, 4)), (help.Size, help.Offset));
        var text = page.Get<Lamp>()!.Partner!;
        // The partner is found although its node comes later in the file than the lamp that refers
        // to it.
        Assert.Same(help.Find("Text")!.Get<Lamp>(), text);
        // The watts still come from the row, because the page changes only the text and the size.
        Assert.Equal(("help", 5f, new Vector2(7, 7)), (text.Text, text.Watts, text.Box.Size));
        // Text appears once: changing it with on does not add a second node.
        Assert.Equal(["Text", "Arrow"], help.Children.Select(child => child.Name));
        Assert.Equal("Dot", Assert.Single(text.Node.Children).Name);
        // The second Use has no changes and keeps the row's name and text, so the changes to Help
        // did not reach the used template.
        Assert.Equal("text", page.Find("Row/Text")!.Get<Lamp>()!.Text);
    }

    /// <summary>
    /// The expected line is 2 because the test puts a line break before the wrong element. A day
    /// given as 5 is refused although the enum has that value: only names are accepted.
    /// </summary>
    [Theory]
    [InlineData("""<Lamp colour="red"/>""", "templates/it.xml(2): 'colour': a Lamp has no such field")]
    [InlineData("""<Lamp color="red"/>""", "templates/it.xml(2): 'color': 'red' is no Color")]
    [InlineData("""<Lamp size="1 NaN"/>""", "templates/it.xml(2): 'size': 'NaN' is no number")]
    [InlineData("""<Lamp size="1 2 3"/>""", "templates/it.xml(2): 'size': '1 2 3' has 3 numbers instead of 1 or 2")]
    [InlineData("""<Lamp dimming="slow"/>""", "templates/it.xml(2): 'dimming': 'slow' is no easing")]
    [InlineData(
        """<Lamp day="5"/>""",
        "templates/it.xml(2): 'day': '5' is none of Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday"
    )]
    [InlineData("""<Lamp partner="Help/Hlp"/>""", "templates/it.xml(2): 'partner': no Lamp at 'Help/Hlp'")]
    [InlineData("""<Lamp partner="../.."/>""", "templates/it.xml(2): 'partner': no Lamp at '../..'")]
    [InlineData("""<Lamp plan="data/no"/>""", "templates/it.xml(2): 'plan': there is no Plan 'data/no'")]
    [InlineData("""<Lamp spare="no"/>""", "templates/it.xml(2): 'spare': there is no Lamp 'no'")]
    [InlineData("""<Image picture="art/no"/>""", "templates/it.xml(2): 'picture': there is no Picture 'art/no'")]
    [InlineData("""<Lamp><Node/></Lamp>""", "templates/it.xml(2): 'Node': a Lamp has no such field")]
    [InlineData("""<Lamb/>""", "templates/it.xml(2): there is no Component called Lamb")]
    [InlineData(
        """<Twin/>""",
        "templates/it.xml(2): both KivoChess.Engine.Tests.Assets.Two+Twin and KivoChess.Engine.Tests.Assets.One+Twin are called Twin"
    )]
    [InlineData("""<Box seize="1 2"/>""", "templates/it.xml(2): 'seize': a Box has no such field")]
    [InlineData("""<Node size="1 2"/>""", "templates/it.xml(2): 'size': a Node has no such field")]
    [InlineData(
        """<Box anchors="top left"/>""",
        "templates/it.xml(2): 'anchors': 'top' is none of left, center, right, fill"
    )]
    [InlineData("""<Lamp on="Hall" text="x"/>""", "templates/it.xml(2): 'on': no Lamp at 'Hall'")]
    [InlineData("""<Use template="no"/>""", "templates/it.xml(2): 'template': there is no template 'no'")]
    [InlineData("""<Use template="it"/>""", "templates/it.xml(2): 'template': templates/it.xml uses itself")]
    public void A_fault_in_a_template_is_logged_and_the_rest_is_loaded(string wrong, string message)
    {
        var bundle = Own(
            (
                "templates/it.xml",
                $"""<Template for="Lamp"><Box name="It"><Lamp text="fine"/>{"\n"}{wrong}</Box></Template>"""
            )
        );
        Assert.Equal("fine", bundle.Load<Lamp>("it").Copy().Text);
        // Loading again must not log the fault a second time, so the list below holds exactly one
        // message.
        bundle.Load<Lamp>("it");
        Assert.Equal([message], _errors);
    }

    /// <summary>
    /// The replacement is a node named after the asset with a Lamp that has its default 40 watts.
    /// Null stands for a bundle without the file. In the third case the file can be read, but its
    /// root has no Lamp.
    /// </summary>
    [Theory]
    [InlineData(
        "<Template><Box>\n</Template>",
        "templates/it.xml(2): The 'Box' start tag on line 1 position 12 does not match the end tag of 'Template'."
    )]
    [InlineData("<Template/>", "templates/it.xml(1): a template needs exactly one root node")]
    [InlineData("<Template><Node/></Template>", "templates/it.xml: there is no Lamp at its top")]
    [InlineData(null, "there is no Lamp 'it'")]
    public void A_template_that_cannot_be_loaded_is_replaced_by_a_visible_one(string? text, string message)
    {
        var bundle = text is null ? Own() : Own(("templates/it.xml", text));
        var lamp = bundle.Load<Lamp>("it").Copy();
        Assert.Equal(("it", 40f), (lamp.Node.Name, lamp.Watts));
        bundle.Load<Lamp>("it");
        Assert.Equal([message], _errors);
    }

    [Fact]
    public void A_data_asset_is_shared_keeps_its_defaults_and_can_refer_to_templates()
    {
        var bundle = Own(
            (
                "data/plan.xml",
                """<Data type="SecretPlan" next="data/other" model="house"><parts> <Item rooms="1"/> <Item type="SecretPlan"/> <Item>data/other</Item> </parts></Data>"""
            ),
            ("data/other.xml", """<Data type="Plan"/>"""),
            ("data/plan2.xml", """<Data type="Plan" next="data/plan2"/>"""),
            ("templates/house.xml", """<Template><Node><Lamp/></Node></Template>""")
        );
        var plan = bundle.Load<Plan>("data/plan");
        // One file gives one object, whether it is requested as the base class or as its own type.
        Assert.Same(plan, bundle.Load<SecretPlan>("data/plan"));
        Assert.Same(plan, bundle.First<SecretPlan>());
        // The file does not set the rooms, so the 3 of the class remains. The model is the loaded
        // template's lamp itself and not a copy.
        Assert.Equal(
            (3, bundle.Load<Plan>("data/other"), bundle.Load<Lamp>("house")),
            (plan.Rooms, plan.Next, plan.Model)
        );
        // An Item without a type gets the element type of the list, one with a type gets that
        // subclass, and plain text refers to another data file.
        Assert.Equal([typeof(Plan), typeof(SecretPlan), typeof(Plan)], plan.Parts.Select(part => part.GetType()));
        Assert.Equal((1, 3, plan.Next), (plan.Parts[0].Rooms, plan.Parts[1].Rooms, plan.Parts[2]));
        // The copy has its own list, so clearing it leaves three parts in the plan. Objects that
        // it refers to, such as Next, stay shared.
        var copy = Copies.CopyData(plan);
        copy.Parts.Clear();
        Assert.Equal((typeof(SecretPlan), plan.Next, 3), (copy.GetType(), copy.Next, plan.Parts.Count));
        Assert.Empty(_errors);

        // The plan refers to itself. Only that field is given up and the rest loads, which logs
        // the error, so the check for an empty log has to come before this.
        Assert.Equal(3, bundle.Load<Plan>("data/plan2").Rooms);
        Assert.Equal(["data/plan2.xml(1): 'next': data/plan2.xml uses itself"], _errors);
    }

    [Fact]
    public void A_broken_file_does_not_hide_the_others_from_a_catalogue()
    {
        var bundle = Own(
            ("templates/broken.xml", "<Template for='Lamp'"),
            ("templates/lamp.xml", """<Template for="Lamp"><Node><Lamp/></Node></Template>""")
        );
        // First has to pass over the broken file. It also finds a Lamp when asked for the base
        // class Component.
        Assert.Same(bundle.Load<Lamp>("lamp"), bundle.First<Component>());
        Assert.StartsWith("templates/broken.xml(1): ", Assert.Single(_errors), StringComparison.Ordinal);
    }
}

/// <summary>
/// One and Two exist to hold two types with the same short name, which makes that name ambiguous in
/// a template.
/// </summary>
public static class One
{
    public sealed class Twin : Component;
}

public static class Two
{
    public sealed class Twin : Component;
}
