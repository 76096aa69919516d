/*
 * Goes from the menu into a game and back while an IteratorListener saves pictures of the screens,
 * then checks the names and number of the files. An IteratorMock provides the settings, such as
 * the locale, and later reports further screens by hand.
 */
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class IteratorListenerTests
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
        // This changes the names between the two pictures: the game was saved with its locale, and
        // the menu gets a number instead.
        pictures.SetGroupByLocale(true);
        run.Seconds(1.5);

        // There is no picture of the first menu, because it was closed too soon.
        var folder = Path.Combine(run.World.Files.Data, "Screen Cast 19-03-2026 12-00");
        var files = Directory.GetFiles(folder).Select(Path.GetFileName).Order(StringComparer.Ordinal).ToList();
        Assert.Equal(["2. main_screen.jpg", "game_screen en.jpg"], files);
        using var game = Picture.FromImage(File.ReadAllBytes(Path.Combine(folder, "game_screen en.jpg")));
        Assert.Equal(run.World.Screen.Pixels, game.Size);

        // Nothing is saved for the next screen, but it still uses up number 3, so the one after it
        // becomes 4.
        pictures.SetSaveScreens(false);
        pictures.OnScreenChanged("one/more");
        Assert.Equal(2, Directory.GetFiles(folder).Length);
        pictures.SetSaveScreens(true);
        // The slash would lead into another folder, so the file name has an underscore in its
        // place.
        pictures.OnScreenChanged("one/more");
        Assert.True(File.Exists(Path.Combine(folder, "4. one_more.jpg")));
    }
}
