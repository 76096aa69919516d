/*
 * Builds packs in memory whose catalogue and template describe a window, and opens them through
 * the windows manager. One test uses a correct window, one puts in components that packs may not
 * use, and one tries many values in the fields of the permitted components. All of them start from
 * the same template text and change it by replacing a piece of it. The window class is part of
 * this code and only its template comes from the pack.
 */
using System.IO.Compression;
using System.Reflection;
using System.Text;
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests;

/// <summary>
/// Packs of events contain their own windows. Their content can be wrong or malicious, but must result in a window or
/// in an <see cref="AssetException"/>.
/// </summary>
public sealed class DownloadedWindowTests
{
    /// <summary>
    /// The name "event" ties three things together: this entry, the file templates/event.xml and
    /// EventScreen.ScreenId. Change them together.
    /// </summary>
    private const string Catalogue = """<Data type="UiSceneSettingsLazy"><phone viewControllers="event"/></Data>""";

    /// <summary>
    /// Tests replace "&lt;Canvas/&gt;" and "&lt;Group/&gt;&lt;SafeAreaContent/&gt;" in this text
    /// literally. Each must stay in it exactly once and in this spelling, or the replacement does
    /// nothing and the test runs with the unchanged window.
    /// </summary>
    private const string Window = """
        <Template for="EventScreenBase">
          <Box name="Event" active="false" anchors="fill fill">
            <EventScreen/><KivoPopupAnimation back="Back" content="Card"/><ModalWindowBehaviour contentRect="Card"/>
            <Canvas/><Group/><TouchGate enabled="false"/>
            <Box name="Back" anchors="fill fill"><Image takesTouches="true"/><UIGradient color1="#FFE8C0" color2="#7AB8F5"/></Box>
            <Box name="Card" anchors="fill fill" inset="24 80 24 80">
              <Group/><SafeAreaContent/><Image radius="20"/><Elevation level="popup"/>
              <Box name="Wait" at="0 200" size="40 40"><Image picture="art/star"/><LoaderRotationAnimation/></Box>
              <Use template="widgets/main-button" name="Play"><PressButton on="." fadeSeconds="0.1"/><LocalizedRichTextField on="Face/Text" key="common_play"/></Use>
              <Box name="Pages" size="200 100" at="0 -120"><Clip/><PageStrip content="Strip"/><Box name="Strip" anchors="left fill" pivot="0 0.5"/></Box>
              <Box name="Rows" size="200 100" at="0 120"><Clip/><ScrollArea content="Rows" vertical="true"/><RowList/><Box name="Rows" anchors="fill top" pivot="0.5 1"/></Box>
              <Box name="Left" size="100 20"><Label/><CountdownText/></Box>
            </Box>
          </Box>
        </Template>
        """;

    [Fact]
    public void A_window_from_a_pack_opens_by_its_base_type_and_works_like_any_other()
    {
        using var run = GalleryRun.Start();
        var manager = run.World.First<WindowsManager>()!;
        var pack = run.World.Assets.Open(
            Zip(
                ("data/windows.xml", Catalogue),
                ("templates/event.xml", Window),
                ("art/star.png", Picture.Missing("star").ToPng())
            )
        );
        manager.AddUiSceneSettings(pack.Load<UiSceneSettingsBase>("data/windows"));
        // The second round shows that the window can be opened again after it was closed with the
        // back key.
        for (var i = 0; i < 2; i++)
        {
            manager.Open<EventScreenBase>(isPopup: true);
            // Leaves the popup animation time to end before the tap. The wait after going back
            // does the same for closing.
            run.Seconds(0.7);
            run.Tap("Event/Card/Play");
            Assert.True(manager.GetTop() is EventScreen { IsSubscribed: true });
            run.Back();
            run.Seconds(0.7);
        }
        // Two openings may leave no more than one instance below the manager, so closed windows do
        // not pile up.
        Assert.Single(run.World.First<WindowsManager>()!.Node.AllBelow<EventScreen>());
    }

    [Theory]
    [InlineData("<WindowsManager/>")]
    [InlineData("<GalleryWindow/>")]
    [InlineData("<DefaultBackButtonListener/>")]
    [InlineData("<LoadingScreen/>")]
    public void Packs_cannot_use_components_that_affect_the_rest_of_the_game(string component)
    {
        using var run = GalleryRun.Start();
        var pack = run.World.Assets.Open(
            Zip(
                ("templates/event.xml", Window.Replace("<Canvas/>", component, StringComparison.Ordinal)),
                ("art/star.png", Picture.Missing("star").ToPng())
            )
        );
        // The refusal has to come when the template is loaded. Opening the pack happens before
        // this check, so an exception there would fail the test.
        Assert.Contains(
            "downloaded bundles may not use",
            Assert.Throws<AssetException>(() => pack.Load<Node>("event")).Message,
            StringComparison.Ordinal
        );
    }

    /// <summary>
    /// Sets every field of all components that packs may use to missing, extreme and senseless values. The window may
    /// look wrong, but has to close without an error.
    /// </summary>
    [Fact]
    public void A_window_from_a_pack_opens_and_closes_with_any_values_in_it()
    {
        // Mixes empty text, numbers from tiny to huge, switches, a colour, paths inside and
        // outside the window, names of templates and levels, and lists of two and four numbers.
        // Each field gets all of them, whatever its type, so most values do not fit their field.
        string[] values =
        [
            "",
            "0",
            "-1",
            "1e30",
            "-1e30",
            "0.0000001",
            "true",
            "false",
            "#00000000",
            ".",
            "..",
            "../..",
            "Card",
            "Back",
            "Card/Pages/Strip",
            "event",
            "widgets/main-button",
            "popup",
            "accent",
            "1 2",
            "9e9 -9e9",
            "0 0 0 0",
        ];
        // The name of each type is used as its tag in the template. A component that packs may
        // newly use has to be added here to be covered.
        Type[] parts =
        [
            typeof(Button),
            typeof(PressButton),
            typeof(MultiGraphicsButton),
            typeof(ThemedButton),
            typeof(TouchGate),
            typeof(SafeAreaContent),
            typeof(SafeAreaBorders),
            typeof(UIGradient),
            typeof(KivoPopupAnimation),
            typeof(ModalWindowBehaviour),
            typeof(TransitionWindowBehaviour),
            typeof(DragListener),
            typeof(Elevation),
            typeof(LoaderRotationAnimation),
            typeof(ParticleSystemScaleSetter),
            typeof(RowList),
            typeof(PageStrip),
            typeof(CountdownText),
            typeof(CenterRectTransform),
            typeof(PercentOfParentHeight),
            typeof(KivoGradientMeshEffect),
        ];
        var star = Picture.Missing("star").ToPng();
        var home = Directory.CreateTempSubdirectory("kivo").FullName;
        var opened = 0;
        foreach (var part in parts)
        {
            // Each component gets a world of its own, so what one leaves behind cannot disturb the
            // next, and the check after the loops can name the culprit.
            using var world = new World(new() { Home = home, Window = new("test", Offscreen: true) });
            // With a fixed step, the 40 frames below are always two thirds of a second of game
            // time, however fast the computer is.
            world.Clock.SetFixedStep(1 / 60.0);
            _ = new Appearance(world);
            var canvas = new Box("Windows") { Anchors = Anchors.Fill };
            canvas.Add<Canvas>();
            var manager = canvas.Add<WindowsManager>();
            manager.Initialize(null, []);
            foreach (var field in FieldsOf(part))
            {
                foreach (var value in values)
                {
                    // Puts the component on the Card box with a single attribute, for example
                    // <Elevation level="-1"/>, and leaves the rest of the window correct.
                    var text = Window.Replace(
                        "<Group/><SafeAreaContent/>",
                        $"<Group/><{part.Name} {field}=\"{value}\"/>",
                        StringComparison.Ordinal
                    );
                    var pack = world.Assets.Open(
                        Zip(("data/windows.xml", Catalogue), ("templates/event.xml", text), ("art/star.png", star))
                    );
                    // Stays outside the try block: the catalogue is always correct, so a failure
                    // here is a real error and not a refused value.
                    var settings = pack.Load<UiSceneSettingsBase>("data/windows");
                    manager.AddUiSceneSettings(settings);
                    try
                    {
                        manager.Open<EventScreenBase>();
                        // Counts only windows that really opened, because a refused one has left
                        // the block with an exception by now.
                        opened++;
                        for (var i = 0; i < 40; i++)
                            world.Frame();
                        manager.CloseAll();
                    }
                    catch (AssetException) { }
                    // Holds in both cases: a refused window must not stay on top half opened, and
                    // an opened one must be gone after CloseAll. Exceptions of other types are not
                    // caught and fail the test.
                    Assert.Null(manager.GetTop());
                    // Every pack uses the same names, so the settings and the pack are removed
                    // before the next value brings its own.
                    manager.RemoveSceneSettings(settings);
                    pack.Close(keepLoaded: false);
                }
            }
            // No window may remain as a node either, after all fields and values of this
            // component.
            Assert.True(canvas.Children.Count == 0, part.Name);
        }
        Directory.Delete(home, recursive: true);
        // Otherwise nearly all or no windows were refused, and the test would prove nothing.
        Assert.InRange(opened, 150, 1500);
    }

    /// <summary>
    /// Finds the names under which a template can set the authored members of a component: "_popup"
    /// becomes "popup" and "ReferenceSize" would become "referenceSize". It climbs through the base
    /// types one by one, because reflection on a derived type does not return the private members
    /// of its bases.
    /// </summary>
    private static IEnumerable<string> FieldsOf(Type part)
    {
        for (var type = part; type is not null; type = type.BaseType)
            foreach (
                var member in type.GetMembers(
                    BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly
                )
            )
                if (member.IsDefined(typeof(AuthoredAttribute)) && member.Name.TrimStart('_') is var name)
                    yield return char.ToLowerInvariant(name[0]) + name[1..];
    }

    /// <summary>
    /// Makes a zip from names and contents, which are either bytes or text that is stored as UTF-8.
    /// Any other type of content fails in the cast.
    /// </summary>
    internal static byte[] Zip(params (string Name, object Content)[] files)
    {
        using var file = new MemoryStream();
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create))
        {
            foreach (var (name, content) in files)
            {
                // Closed at the end of each pass, because an archive that is being created allows
                // only one open entry at a time.
                using var entry = zip.CreateEntry(name).Open();
                entry.Write(content as byte[] ?? Encoding.UTF8.GetBytes((string)content));
            }
        }
        return file.ToArray();
    }
}

/// <summary>
/// The type that the tests pass to Open and that the template names in its "for" attribute, so
/// callers need not know the concrete window.
/// </summary>
public abstract class EventScreenBase : AbstractWindowViewController;

/// <summary>A window class of the game, whose template comes from a pack.</summary>
[PackSafe]
public sealed class EventScreen : EventScreenBase
{
    public override string ScreenId => "event";
}
