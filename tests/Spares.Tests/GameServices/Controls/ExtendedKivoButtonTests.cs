using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class ExtendedKivoButtonTests
{
    [Fact]
    public void A_screenshot_of_every_opened_screen_is_saved()
    {
        using var run = MatchPlayer.Start();
        var pictures = new IteratorMock();
        pictures.PrepareFullScreenSet();
        pictures.OnStartLocale("en");
        IteratorListener.Instantiate(pictures);
        new MatchPlayer(run).StartFromMenu();
        Assert.Equal(TimeSpan.FromMinutes(15), MatchPlayer.Service<SleepController>().Timeout);
        run.Seconds(1);
        run.Back();
        run.Until(() => run.Scene == "Menu");
        pictures.SetGroupByLocale(true);
        run.Seconds(1.5);

        // There is no picture of the first menu, because it was closed too soon.
        var folder = Path.Combine(run.World.Files.Data, "Screen Cast 19-03-2026 12-00");
        var files = Directory.GetFiles(folder).Select(Path.GetFileName).Order(StringComparer.Ordinal).ToList();
        Assert.Equal(["2. main_screen.jpg", "game_screen en.jpg"], files);
        using var game = Picture.FromImage(File.ReadAllBytes(Path.Combine(folder, "game_screen en.jpg")));
        Assert.Equal(run.World.Screen.Pixels, game.Size);

        pictures.SetSaveScreens(false);
        pictures.OnScreenChanged("one/more");
        Assert.Equal(2, Directory.GetFiles(folder).Length);
        pictures.SetSaveScreens(true);
        pictures.OnScreenChanged("one/more");
        Assert.True(File.Exists(Path.Combine(folder, "4. one_more.jpg")));
    }

    [Fact]
    public void All_parts_of_a_button_show_its_state()
    {
        using var run = MatchPlayer.Start();
        Node root = new Box("Button");
        Node ink = new Box("Ink");
        Node mark = new Box("Mark");
        foreach (var part in (Node[])[ink, mark])
            part.SetParent(root);
        Visual[] drawn = [mark.Add<Image>(), root.Add<Image>()];
        Fields.Set(ink.Add<MultiGraphicCompositeTarget>(), "graphics", drawn);
        ink.Add<MultiGraphicColorTarget>();
        mark.Add<MultiGraphicEnabledTarget>();
        var button = root.Add<MultiGraphicButton>();
        root.SetParent(run.World.Root);
        Assert.All(drawn, static visual => Assert.Equal((Color.White, true), (visual.Color, visual.Enabled)));
        button.Interactable = false;
        run.Frames(1);
        Assert.All(drawn, static visual => Assert.Equal(Color.Parse("#EAEEF3"), visual.Color));
        Assert.Equal([false, true], drawn.Select(static visual => visual.Enabled));
    }

    [Fact]
    public void A_button_grows_with_its_title_up_to_a_limit()
    {
        using var run = TestRun.Start(static _ => { });
        var box = new Box("Button", run.World.Root);
        box.Add<Button>();
        var title = new Box("Title", box).Add<Label>();
        title.Wrap = false;
        var button = box.Add<ExtendedKivoButton>();
        button.SetTitle("Yes, by all means");
        button.SetWidthByText(20);
        var whole = box.Size.X;
        Assert.Equal(title.PreferredWidth + 20, whole, 0.01);
        button.SetWidthByText(20, maximum: whole - 30);
        Assert.Equal((whole - 30, true), (box.Size.X, title.AutoSize));
        button.SetTitle("Yes");
        button.SetWidthByText(20, maximum: whole - 30);
        Assert.True(box.Size.X < whole / 2 && !title.AutoSize);
    }
}
