/*
 * Checks how the font controller moves between built-in Arabic fonts and a downloaded pack. A
 * simulated content service holds the request until a test delivers the bytes, so each test
 * decides when the download ends and what it contains. The tests switch languages and then read
 * the size of one style, which differs between the two sources, and the number of updates. Every
 * test gets its own run, service and appearance.
 */
using System.IO.Compression;
using KivoChess.Content;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

/// <summary>
/// Arabic has better fonts that are downloaded when they are needed. The built-in ones are used until then.
/// </summary>
public sealed class RichFontsControllerTests : IDisposable
{
    /// <summary>
    /// Replaces one style only and takes its font from the game, since the pack holds no font file.
    /// Its size must equal Downloaded and differ from BuiltIn, because the size is the only sign of
    /// which fonts are in use.
    /// </summary>
    private const string GoodPackage =
        """<Data type="RichFontFile"><richFonts><Item style="BodyDefault" asset="fonts/bold" fontSize="19"/></richFonts></Data>""";
    private const int BuiltIn = 17;
    private const int Downloaded = 19;

    /// <summary>
    /// Has to be initialised before the service, which reads the home folder of the current world
    /// as soon as it is created. Fields are initialised in the order in which they are written.
    /// </summary>
    private readonly TestRun _run = TestRun.Start(static _ => TestRun.SkipWithoutArabicFont());
    private readonly FontService _service = new();
    private readonly Appearance _appearance;
    private int _updates;

    public RichFontsControllerTests()
    {
        var settings = new RichFontsControllerSettings
        {
            Fonts =
            [
                new()
                {
                    Languages = ["en", "de"],
                    FontFileReference = new(_run.World.Assets.Load<RichFontFile>("fonts/styles/european")),
                },
                new()
                {
                    Languages = ["ar"],
                    FontFileReference = new(_run.World.Assets.Load<RichFontFile>("fonts/styles/arabic")),
                    IsDynamic = false,
                    KamsLink = "fonts_ar",
                },
            ],
        };
        _appearance = new(_run.World, _service, settings);
        // Subscribed after the appearance is complete, so updates during its construction are not
        // counted.
        _appearance.Fonts.FontsUpdated += () => _updates++;
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Asks the controller again on each use, so it shows the state after the latest change.
    /// </summary>
    private int? Size => _appearance.Fonts.GetFont(ProjectFontStyle.BodyDefault)?.FontSize;

    [Fact]
    public void Downloaded_fonts_replace_the_built_in_ones_at_once_and_stay_cached()
    {
        Choose("de");
        Assert.Equal(0, _updates); // both languages use the same fonts

        Choose("ar");
        Assert.Equal((BuiltIn, 1), (Size, _updates));
        // The service calls back before Deliver returns, so the new size can be checked without
        // running a frame.
        _service.Deliver(Package(GoodPackage));
        Assert.Equal((Downloaded, 2), (Size, _updates));
        // The pack has no font for this style, so its labels keep theirs.
        Assert.Null(_appearance.Fonts.GetFont(ProjectFontStyle.Title3Bold));

        Choose("en");
        Choose("ar");
        // Updates three and four are the changes to English and back. The pack is already there
        // for the second one, so Arabic starts with the downloaded size, and the service was asked
        // only once.
        Assert.Equal((Downloaded, 4), (Size, _updates));
        Assert.Equal(1, _service.Asked);
    }

    [Fact]
    public void Downloaded_fonts_for_another_language_change_nothing()
    {
        Choose("ar");
        Choose("en");
        _service.Deliver(Package(GoodPackage));
        // Both updates come from the two language changes. The late delivery adds none, although
        // its pack is good.
        Assert.Equal((BuiltIn, 2), (Size, _updates));
    }

    /// <summary>
    /// In order: a font that does not exist, data of another type, a template instead of data, text
    /// that is not markup, and null for bytes that are not even a zip.
    /// </summary>
    [Theory]
    [InlineData(
        """<Data type="RichFontFile"><richFonts><Item style="BodyDefault" asset="fonts/none"/></richFonts></Data>"""
    )]
    [InlineData("""<Data type="ThemesCatalog"/>""")]
    [InlineData("""<Template><Node/></Template>""")]
    [InlineData("no data")]
    [InlineData(null)]
    public void A_damaged_package_leaves_the_built_in_fonts(string? content)
    {
        _run.ExpectError("AssetException");
        Choose("ar");
        _service.Deliver(content is null ? [1, 2, 3] : Package(content));
        Assert.Equal(BuiltIn, Size);
        // Leaving Arabic and returning makes the controller look for the pack again, and the
        // damaged one must not be used then either.
        Choose("en");
        Choose("ar");
        Assert.Equal(BuiltIn, Size);
        _service.Deliver(Package(GoodPackage)); // the pack was requested again
        Assert.Equal(Downloaded, Size);
    }

    [Fact]
    public void A_package_that_disappeared_leaves_the_built_in_fonts()
    {
        _run.ExpectError("AssetException");
        Choose("ar");
        // An empty file cannot be read as a pack, so this delivery fails already. The file is then
        // deleted before Arabic is chosen a second time.
        _service.Deliver([]);
        File.Delete(_service.Path);
        Choose("en");
        Choose("ar");
        Assert.Equal(BuiltIn, Size);
    }

    private void Choose(string language) => _appearance.Localization.SetLanguage(language);

    private static byte[] Package(string fonts)
    {
        using var file = new MemoryStream();
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create))
        using (var entry = new StreamWriter(zip.CreateEntry("fonts/arabic.xml").Open()))
            entry.Write(fonts);
        return file.ToArray();
    }

    /// <summary>
    /// Simulates the content service with one pack, whose download ends when the test calls <see cref="Deliver"/>.
    /// </summary>
    private sealed class FontService : IResourceFiles
    {
        /// <summary>
        /// Remembers the callback of the latest request only. It stays after a delivery, so a
        /// further Deliver calls it again.
        /// </summary>
        private Action<string>? _waiting;
        private bool _isHere;

        public string Path { get; } = System.IO.Path.Combine(World.Current.Files.Home, "fonts_ar");
        public int Asked { get; private set; }

        /// <summary>
        /// The file and the flag must be ready before the callback runs, because the receiver may
        /// open the path or ask for it at once.
        /// </summary>
        public void Deliver(byte[] package)
        {
            File.WriteAllBytes(Path, package);
            _isHere = true;
            _waiting?.Invoke(Path);
        }

        public bool IsResourceCached(string resourceId) => _isHere;

        public bool GetResourcePath(string resourceId, out string? resourcePath)
        {
            resourcePath = _isHere ? Path : null;
            return _isHere;
        }

        /// <summary>
        /// Only records the request. The failure and retry callbacks are not used here: a bad pack
        /// arrives as a successful download with useless content.
        /// </summary>
        public void GetResourcePathAsync(
            string resourceId,
            Action<string> onSuccess,
            Action onFailed,
            Action<string> onRetrySuccess,
            int priority
        )
        {
            Asked++;
            _waiting = onSuccess;
        }

        /// <summary>
        /// Makes the next lookup miss, so the pack has to be requested again. The file itself stays
        /// until the next delivery overwrites it.
        /// </summary>
        public void InvalidateResource(string resourceId) => _isHere = false;
    }
}
