/*
 * Tests how bundles are opened, shared and closed, and what a downloaded one may do. Bundles are
 * zipped in memory and opened through the world's assets, or built directly on top of an app
 * bundle where a test must control what the game itself contains. Downloaded bundles report a
 * fault by throwing an AssetException, so the refusal tests compare its message. Limits on depth
 * and size also count the files that a template uses, which is why some cases combine several
 * smaller templates.
 */
using System.Text;

namespace KivoChess.Engine.Tests.Assets;

public sealed class BundleTests : IDisposable
{
    private readonly World _world = new(new());

    public void Dispose() => _world.Dispose();

    private static string Template(string inside) => $"<Template><Node name=\"Top\">{inside}</Node></Template>";

    /// <summary>
    /// Puts the inside into the innermost node. Template adds its own root, so Nested(70) within it
    /// is 71 levels deep.
    /// </summary>
    private static string Nested(int levels, string inside = "") =>
        string.Concat(Enumerable.Repeat("<Node>", levels))
        + inside
        + string.Concat(Enumerable.Repeat("</Node>", levels));

    [Fact]
    public void An_open_bundle_is_shared_and_its_assets_can_outlive_it()
    {
        var file = new Draft(
            ("templates/lamp.xml", """<Template for="Lamp"><Node><Lamp/></Node></Template>"""),
            ("data/plan.xml", """<Data type="Plan"/>""")
        ).Zipped();
        var bundle = _world.Assets.Open(file);
        // The spread makes a new array, so the match is by content and not by reference. This
        // second opening needs a second Close.
        Assert.Same(bundle, _world.Assets.Open([.. file]));
        Assert.Equal(["lamp", "data/plan"], bundle.Names);
        var lamp = bundle.First<Component>();
        // One of the two openings is still in use, so the lamp must survive this Close and die
        // with the next.
        bundle.Close(keepLoaded: false);
        Assert.True(lamp.IsAlive());
        bundle.Close(keepLoaded: false);
        Assert.False(lamp.IsAlive());

        var again = _world.Assets.Open(file);
        // The last Close ended the sharing, so the same bytes now give a new bundle.
        Assert.NotSame(bundle, again);
        var kept = new Asset<Lamp>(again, "lamp");
        again.Close(keepLoaded: true);
        Assert.True(kept.Value.Copy().Woken); // the asset is loaded only now, after its bundle was closed
        // A closed bundle is not handed out again, even though keepLoaded lets its assets still
        // load.
        Assert.NotSame(again, _world.Assets.Open(file));
    }

    [Fact]
    public void Downloaded_bundles_have_their_own_pictures_and_can_use_those_of_the_game()
    {
        var drawing = File.ReadAllBytes(Path.Combine(_world.Files.Shipped, "icons/back.skp"));
        var pixels = _world.Assets.Load<Picture>("icons/back").ToPng();
        var bundle = _world.Assets.Open(
            new Draft()
                .With("art/cup.png", pixels)
                .With("art/drawn.skp", drawing)
                .With("art/disguised.png", drawing)
                .With("art/cut.png", pixels[..(pixels.Length / 2)])
                .With("art/background.png", pixels)
                .Zipped()
        );
        Assert.Equal(("art/cup", 24f), (bundle.Load<Picture>("art/cup").Name, bundle.Load<Picture>("art/cup").Size.X));
        // The bundle has no such file, so the request goes on to the game and returns the game's
        // shared picture.
        Assert.Same(_world.Assets.Load<Picture>("art/pieces/wK"), bundle.Load<Picture>("art/pieces/wK"));
        // The bundle's own picture, not the game's drawing with the same name.
        Assert.Equal(24, bundle.Load<Picture>("art/background").Size.X);
        // Refused for four reasons: a drawing, a drawing that calls itself png, half a png, and a
        // name without a file.
        foreach (var name in (string[])["art/drawn", "art/disguised", "art/cut", "art/none"])
            Assert.Throws<AssetException>(() => bundle.Load<Picture>(name));
    }

    [Fact]
    public void Pictures_can_be_decoded_before_they_are_needed()
    {
        var pixels = _world.Assets.Load<Picture>("icons/back").ToPng();
        var bundle = _world.Assets.Open(
            new Draft()
                .With("art/first.png", pixels)
                .With("art/second.png", pixels)
                .With("art/cut.png", pixels[..(pixels.Length / 2)])
                .Zipped()
        );
        var first = bundle.Load<Picture>("art/first");
        var ready = 0;
        bundle.PreparePictures(() => ready++);
        // Still 0, because the callback runs in a later frame and not inside PreparePictures.
        Assert.Equal(0, ready);
        Frame();
        // The cut picture does not hold back the callback. Its fault appears when it is loaded.
        Assert.Equal(1, ready);
        Assert.Same(first, bundle.Load<Picture>("art/first"));
        Assert.Equal("art/second", bundle.Load<Picture>("art/second").Name);
        Assert.Throws<AssetException>(() => bundle.Load<Picture>("art/cut"));

        // Closing the bundle drops the pending callback, so the count stays at 1.
        bundle.PreparePictures(() => ready++);
        bundle.Close(keepLoaded: false);
        Frame();
        Assert.Equal(1, ready);

        // The decoding must finish first, because the callback is delivered by the frame that
        // follows it.
        void Frame()
        {
            _world.WaitForWork(TimeSpan.FromSeconds(30), static () => 0);
            _world.Frame();
        }
    }

    /// <summary>
    /// Each row is the text of templates/it.xml and a part of the expected message. In the chain,
    /// chain1 to chain15 are files 2 to 16, so chain16 is one too many. Two nodes of it.xml, the
    /// root of deep and its 61 nodes reach level 64, and the root of the widget is level 65. Ten
    /// wide templates with 601 nodes exceed 5000. Fifty long ones with 100,000 characters of
    /// numbers exceed 4 MB, which is 4,194,304 bytes.
    /// </summary>
    public static TheoryData<string, string> Refused() =>
        new()
        {
            { Template("<Detonator/>"), "templates/it.xml(1): downloaded bundles may not use Detonator" },
            {
                Template("""<Lamp><plan type="SecretPlan" rooms="1"/></Lamp>"""),
                "templates/it.xml(1): downloaded bundles may not use SecretPlan"
            },
            { """<Data type="SecretPlan"/>""", "templates/it.xml(1): downloaded bundles may not use SecretPlan" },
            { """<Data type="Process"/>""", "templates/it.xml(1): there is no type called Process" },
            { Template("""<Use template="screens/secret"/>"""), "there is no template 'screens/secret'" },
            { Template("""<Use template="../../secret"/>"""), "there is no template '../../secret'" },
            { Template("""<Lamp plan="data/secret"/>"""), "there is no Plan 'data/secret'" },
            { Template("""<Lamp watts="many"/>"""), "templates/it.xml(1): 'watts': 'many' is no number" },
            { Template("""<Use template="it"/>"""), "templates/it.xml uses itself" },
            {
                Template("""<Use template="chain1"/>"""),
                "templates/chain16.xml: more than 16 files use each other in a row"
            },
            { Template("""<Node><Use template="deep"/></Node>"""), "templates/it.xml(1): more than 64 levels" },
            {
                Template(string.Concat(Enumerable.Repeat("""<Use template="wide"/>""", 10))),
                "templates/it.xml(1): more than 5000 nodes"
            },
            {
                Template(string.Concat(Enumerable.Repeat("<Lamp/>", 20_001))),
                "templates/it.xml(1): more than 20000 components"
            },
            {
                Template(string.Concat(Enumerable.Repeat("""<Use template="long"/>""", 50))),
                "templates/it.xml(1): longer than 4 MB with all that it uses"
            },
            { Template(Nested(70)), "templates/it.xml(1): more than 64 levels" },
            {
                "<!DOCTYPE a [<!ENTITY b 'bb'>]>" + Template(""),
                "templates/it.xml(1): For security reasons DTD is prohibited"
            },
            { Template(new string(' ', 4 << 20)), "templates/it.xml: longer than 4 MB" },
        };

    [Theory, MemberData(nameof(Refused))]
    public void Downloaded_bundles_can_only_use_their_own_files_and_the_widgets(string text, string message)
    {
        // Plays the part of the game. Its secret files do exist, so the message that there is no
        // such file proves that they are hidden from the download.
        var app = new Bundle(
            _world,
            new Draft(
                ("templates/screens/secret.xml", Template("")),
                ("data/secret.xml", """<Data type="Plan"/>"""),
                ("templates/widgets/row.xml", Template("<Lamp/><Detonator/>"))
            ),
            app: null
        );
        (string, string)[] chain =
        [
            .. Enumerable
                .Range(1, 20)
                .Select(i => ($"templates/chain{i}.xml", Template($"<Use template=\"chain{i + 1}\"/>"))),
        ];
        // The deep, long and wide templates keep within the limits alone and break them only
        // through it.xml. The chain has 20 files, so the limit stops it before it gets to chain21,
        // which does not exist.
        var files = new ZipFiles(
            new Draft([
                ("templates/it.xml", text),
                ("templates/deep.xml", Template(Nested(61, """<Use template="widgets/row"/>"""))),
                (
                    "templates/long.xml",
                    Template($"<Lamp numbers=\"{string.Concat(Enumerable.Repeat("1,", 50_000))}\"/>")
                ),
                ("templates/wide.xml", Template(string.Concat(Enumerable.Repeat("<Node/>", 600)))),
                .. chain,
            ]).Zipped()
        );
        var bundle = new Bundle(_world, files, app);
        // Widgets are the part of the app that a download may use. They may contain a Detonator,
        // although the download may not name one itself.
        Assert.True(bundle.Load<Node>("widgets/row").Components is [Lamp, Detonator]);
        // Data rows are also stored as templates/it.xml, so they are loaded as a Plan under that
        // longer name instead of the short template name.
        var problem = Assert.Throws<AssetException>(() =>
            text.StartsWith("<Data", StringComparison.Ordinal)
                ? bundle.Load<Plan>("templates/it")
                : bundle.Load<Node>("it")
        );
        Assert.Contains(message, problem.Message, StringComparison.Ordinal);
    }

    /// <summary>
    /// The name alone must make Open fail, before an asset is loaded.
    /// </summary>
    [Theory]
    [InlineData("../outside.xml", "forbidden path")]
    [InlineData("/etc/passwd", "forbidden path")]
    [InlineData("art\\..\\x.png", "forbidden path")]
    [InlineData("c:x", "forbidden path")]
    public void Paths_that_lead_outside_are_refused(string name, string message) =>
        Assert.Contains(
            message,
            Assert.Throws<AssetException>(() => _world.Assets.Open(new Draft((name, "")).Zipped())).Message,
            StringComparison.Ordinal
        );

    [Fact]
    public void Incomplete_and_invalid_bundles_are_refused()
    {
        var file = new Draft(("data/plan.xml", $"""<Data type="Plan">{new string(' ', 1000)}</Data>""")).Zipped();
        // The end record of a zip without a comment has 22 bytes, so cutting off 30 removes it and
        // a part of the directory.
        Assert.Throws<AssetException>(() => _world.Assets.Open(file[..^30]));
        Assert.Throws<AssetException>(() => _world.Assets.Open(Encoding.UTF8.GetBytes("no bundle at all")));
        Assert.Throws<AssetException>(() => _world.Assets.Open("nowhere.zip"));
        Assert.Throws<AssetException>(() =>
            _world.Assets.Open(new Draft([.. Enumerable.Range(0, 2001).Select(i => ($"{i}", ""))]).Zipped())
        );

        // Writes a wrong uncompressed size into the directory of the zip file, 24 bytes after the start of the entry.
        var entry = file.AsSpan().LastIndexOf("PK\x01\x02"u8);
        BitConverter.TryWriteBytes(file.AsSpan(entry + 24), 100);
        // The entry now claims 100 bytes but unpacks to 1025. The check accepts the exception from
        // Open or from Load. It comes last because the array was changed in place.
        Assert.Throws<AssetException>(() => _world.Assets.Open(file).Load<Plan>("data/plan"));
    }
}
