/*
 * Builds small zipped bundles from two templates and a data file, swaps random pieces of their
 * text and sometimes overwrites bytes of the finished zip. It then opens each bundle, loads what
 * it lists and copies the templates. An AssetException is an accepted result, while another kind
 * of exception escapes and fails the test. The seed fixes the damage, so a failing run can be
 * repeated.
 */
using System.Text;

namespace KivoChess.Engine.Tests.Assets;

/// <summary>
/// Loads bundles with random damage, because they come from the network. The game must always get a valid asset or an
/// <see cref="AssetException"/>.
/// </summary>
public sealed class BundleDamageTests : IDisposable
{
    /// <summary>
    /// Pieces that upset the reader at different levels: markup without its counterpart, paths and
    /// references, and numbers at the edge, such as 2147483648, which is one more than an int can
    /// hold.
    /// </summary>
    private static readonly string[] _words =
    [
        "<",
        ">",
        "/",
        "\"",
        "<Node>",
        "</Node>",
        "<Box ",
        "<Lamp ",
        "<Use template=\"lamp\"/>",
        "<Item>",
        "</Item>",
        "<wires>",
        "on=\"",
        "..",
        "/",
        "partner=\"",
        "1e39",
        "-1",
        "NaN",
        "2147483648",
        "&#0;",
        "&amp;",
        "&x;",
        "]]>",
        "<!--",
        "<?x?>",
        "<![CDATA[",
        "\0",
        "ÿ",
        "data/plan",
        "type=\"Plan\"",
        "next=\"",
        " ",
        "",
    ];

    private readonly World _world = new(new());

    public void Dispose() => _world.Dispose();

    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void Damaged_and_malicious_files_end_in_one_kind_of_exception(int seed)
    {
        var random = new Random(seed);
        var loaded = 0;
        for (var round = 0; round < 500; round++)
        {
            var file = new Draft(
                ("templates/house.xml", Damage(TemplateReaderTests.House, random)),
                ("templates/lamp.xml", Damage("<Template><Node><Lamp/></Node></Template>", random)),
                (
                    "data/plan.xml",
                    Damage(
                        """<Data type="Plan" rooms="7"><parts><Item rooms="1"/><Item>data/plan</Item></parts></Data>""",
                        random
                    )
                )
            ).Zipped();
            // About one bundle in four also gets one to five random bytes, which can hit the zip's
            // directory as well as its contents.
            if (random.Next(4) == 0)
                for (var i = random.Next(1, 6); i > 0; i--)
                    file[random.Next(file.Length)] = (byte)random.Next(256);
            try
            {
                var bundle = _world.Assets.Open(file);
                foreach (var name in bundle.Names.ToArray())
                {
                    // Caught per asset, so a broken file does not keep the others from being
                    // tried.
                    try
                    {
                        if (name.StartsWith("data", StringComparison.Ordinal))
                            bundle.Load<Plan>(name);
                        else
                            bundle.Load<Node>(name).Copy().Destroy();
                        loaded++;
                    }
                    catch (AssetException) { }
                }
                _ = bundle.First<Plan>();
                bundle.Close(keepLoaded: false);
            }
            catch (AssetException) { }
        }
        // Three loads in each of 500 rounds would give 1500.
        Assert.InRange(loaded, 50, 1450); // the test proves nothing if the damage affects all bundles or none
    }

    /// <summary>
    /// Makes zero to three replacements, so about one text in four stays intact.
    /// </summary>
    private static string Damage(string text, Random random)
    {
        var damaged = new StringBuilder(text);
        for (var i = random.Next(4); i > 0; i--)
        {
            var at = random.Next(damaged.Length);
            var length = Math.Min(random.Next(random.Next(2) == 0 ? 3 : 30), damaged.Length - at);
            // One insertion in three repeats a part of the text itself. It starts in the first
            // half and is a third long, so it fits: in 90 characters it ends at 74 or before.
            var word =
                random.Next(3) == 0
                    ? damaged.ToString(random.Next(damaged.Length / 2), damaged.Length / 3)
                    : _words[random.Next(_words.Length)];
            damaged.Remove(at, length).Insert(at, word);
        }
        return damaged.ToString();
    }
}
