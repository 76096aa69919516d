/*
 * Checks how position lists are merged, numbered and saved, on the real files of a started demo.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo.Tests;

public class XMLHelperTests
{
    [Fact]
    public void Lists_of_positions_that_do_not_fit_together_are_not_saved()
    {
        using var run = TestRun.Start<DemoApp>(DeviceProfile.Desk);
        var files = new XMLHelper(run.World);
        Assert.Throws<ArgumentException>(() =>
            files.SaveEPDHistoriesToXML(ChessColor.Black, "", "", ["a", "b"], ["c"])
        );
        // The refused save must not leave a file behind.
        Assert.Equal(10, files.Count);
        // The lists alternate after the start position, beginning with the longer one: a, b, c.
        files.SaveEPDHistoriesToXML(ChessColor.Black, "", "start", ["b"], ["a", "c"]);
        Assert.Equal(["start", "a", "b", "c"], files.Load(new(11)).Positions);
        files.SaveInitialEPDToXML("start");
        files.SaveInitialEPDToXML("start");
        Assert.True(run.World.Files.Exists("demo/EmptyLevel2.xml"));
    }
}
