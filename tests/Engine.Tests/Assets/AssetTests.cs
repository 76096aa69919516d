/*
 * Checks when a reference between templates reads its file, using a Draft that counts reads and a
 * Bundle that loads from it.
 */
namespace KivoChess.Engine.Tests.Assets;

public sealed class AssetTests : IDisposable
{
    private readonly World _world = new(new());

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_reference_loads_its_asset_when_it_is_read_and_knows_the_type_before()
    {
        var files = new Draft(
            ("templates/a.xml", """<Template><Node><Lamp spare="b"/></Node></Template>"""),
            (
                "templates/b.xml",
                """<Template for="Lamp" device="phone" orientation="portrait"><Node name="B"><Lamp/></Node></Template>"""
            )
        );
        var bundle = new Bundle(_world, files, app: null);
        var lamp = bundle.Load<Lamp>("a").Copy();
        // The type of the spare lamp is known after two reads, before its value is asked for. The
        // first use of Value adds the third read, and the second use adds none.
        Assert.Equal(
            (true, false, typeof(Lamp), 2),
            (lamp.Spare.IsSet, default(Asset<Lamp>).IsSet, lamp.Spare.AssetType, files.Reads)
        );
        var spare = lamp.Spare.Value;
        Assert.Same(spare, lamp.Spare.Value);
        Assert.Equal(3, files.Reads);
        lamp.Spare.Release();
        Assert.NotSame(spare, lamp.Spare.Value);

        var head = bundle.Heads.Single(head => head.IsOfType(typeof(Component)));
        Assert.Equal(new("b", typeof(Lamp), "phone", "portrait"), head);
        // A reference made from an object returns that object, even though the bundle has since
        // loaded another.
        Assert.Same(spare, new Asset<Lamp>(spare).Value);
    }
}
