/*
 * Exercises three independent things: the collector that saves pictures of screens, two sample
 * windows, and the comparison of piece types. The first two start a whole run and drive it through
 * the menu, the last calls only a pure function.
 */
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game.Tests.Match;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>What is there for developers and for later, and nothing in the app uses yet.</summary>
public sealed class SpareParts
{
    [Fact]
    public void A_collector_saves_a_picture_of_every_screen_that_comes_to_rest()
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

        // The menu before the game was left at once.
        var folder = Path.Combine(run.World.Files.Data, "Screen Cast 19-03-2026 12-00");
        // Ordinal order puts the digit before the letter, so the expected list does not depend on
        // the file system or the culture.
        var files = Directory.GetFiles(folder).Select(Path.GetFileName).Order(StringComparer.Ordinal).ToList();
        Assert.Equal(["2. main_screen.jpg", "game_screen en.jpg"], files);
        using var game = Picture.FromImage(File.ReadAllBytes(Path.Combine(folder, "game_screen en.jpg")));
        Assert.Equal(run.World.Screen.Pixels, game.Size);

        pictures.SetSaveScreens(false);
        pictures.OnScreenChanged("one/more");
        Assert.Equal(2, Directory.GetFiles(folder).Length);
        pictures.SetSaveScreens(true);
        // The name shows two rules: the slash becomes an underscore, and the call made while
        // saving was off still used up a number. The menu had 2, the unsaved screen 3, and this
        // one gets 4.
        pictures.OnScreenChanged("one/more");
        Assert.True(File.Exists(Path.Combine(folder, "4. one_more.jpg")));
    }

    [Theory]
    [InlineData(typeof(Test1WindowController))]
    [InlineData(typeof(Test1ViewViewController))]
    public void Sample_windows_open_and_their_button_does_nothing(Type sample)
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        var windows = ProjectContext.Service<WindowsManager>();
        // The settings for the sample windows have to be added before Open asks for one of them.
        windows.AddUiSceneSettings(run.World.Assets.Load<UiSceneSettingsBase>("data/sample-windows"));
        windows.Open(sample, isPopup: true);
        run.Seconds(0.5);
        run.Tap("Frame/Card/Confirm");
        run.Seconds(0.5);
        Assert.IsType(sample, windows.GetTop());
        run.Back();
        run.Seconds(0.5);
        Assert.IsType<MainMenuWindowController>(windows.GetTop());
    }

    /// <summary>
    /// True means that the left piece counts less than the right one. The king ranks above the
    /// bishop, but not above the rook or the queen.
    /// </summary>
    [Theory]
    [InlineData(ChessPieceType.Knight, ChessPieceType.Rook, true)]
    [InlineData(ChessPieceType.Rook, ChessPieceType.Knight, false)]
    [InlineData(ChessPieceType.Bishop, ChessPieceType.King, true)]
    [InlineData(ChessPieceType.Rook, ChessPieceType.King, false)]
    [InlineData(ChessPieceType.Queen, ChessPieceType.King, false)]
    public void Pieces_are_compared_by_what_they_count(ChessPieceType left, ChessPieceType right, bool isLess) => Assert.Equal(isLess, left.Compare(right));
}
