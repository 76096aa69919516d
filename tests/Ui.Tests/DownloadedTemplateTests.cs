/*
 * Packs a template into a zip in memory, opens it like a downloaded bundle and copies its page
 * into a world with the dark theme. The test then checks that the page's text, font size, colours
 * and picture size come from the game and not from the pack, which contains nothing but the
 * template.
 */
using System.IO.Compression;
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

public sealed class DownloadedTemplateTests
{
    private const string Template = """
        <Template>
          <Box name="Page" size="300 200">
            <ThemedColorList>
              <elements> <Item graphic="Card" key="Background2"/> <Item graphic="Title" key="Label" useAlpha="true"/> </elements>
            </ThemedColorList>
            <ThemedSpriteList> <elements> <Item image="Card" key="ui_elements_kivo_popup_back" isSetNativeSize="true"/> </elements> </ThemedSpriteList>
            <Box name="Card"><Image color="#FFFFFF80"/></Box>
            <Box name="Title" size="200 40"> <Label/> <LocalizedRichTextField key="common_play" fontStyle="Title1Bold"/> </Box>
            <Box name="Shade">
              <Image/> <Gradient/>
              <ThemedColorPropertyList> <properties> <Item key="button_top" name="from"/> <Item key="none" name="to"/> </properties> </ThemedColorPropertyList>
            </Box>
          </Box>
        </Template>
        """;

    [Fact]
    public void Downloaded_templates_can_use_the_games_texts_and_themes()
    {
        using var run = TestRun.Start(
            static world =>
            {
                _ = new Appearance(world);
                world.Assets.Open(Pack()).Load<Node>("page").Copy(world.Root);
            },
            options: new() { Dark = true }
        );
        run.Frames(1);

        var (card, title) = (run.Find<Image>("Page/Card"), run.Find<Label>("Page/Title"));
        Assert.Equal(("Play", 28), (title.Text, title.Size));
        Assert.Equal(Color.Parse("#EDF2F8"), title.Color);
        // This item has no useAlpha, so the theme replaces red, green and blue only, and the 80 at
        // the end of the template's #FFFFFF80 remains.
        Assert.Equal(Color.Parse("#202B3B80"), card.Color);
        // The template gives the card no size. The 64 by 64 comes from the themed sprite through
        // isSetNativeSize.
        Assert.Equal(new Vector2(64), card.Box.Size);
        var shade = run.Find<Gradient>("Page/Shade");
        Assert.Equal((Color.Parse("#459AF5"), Color.White), (shade.From, shade.To));
    }

    private static byte[] Pack()
    {
        using var file = new MemoryStream();
        // The writer, then the archive, must be closed before the bytes are taken, because the
        // zip's directory is written on closing.
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create))
        using (var entry = new StreamWriter(zip.CreateEntry("templates/page.xml").Open()))
            entry.Write(Template);
        return file.ToArray();
    }
}
