using KivoChess.Game.Benchmarks;

// dotnet run -c Release --project benchmarks/Game.Benchmarks -- FOLDER DATE [opengl|memory] Measures each screen with a
// copy of a player's data folder, because the time depends on this data. On this date the player must be on a
// leaderboard and in an event, have a saved game, and have seen all tutorials of these screens. Otherwise the program
// stops at the first missing screen.
if (args is not [var folder, var date, .. var draw])
{
    Console.Error.WriteLine("Needs the data folder of a player, and the day on which he plays, such as 2026-12-23");
    return 2;
}
using var player = new ScreenTimer(folder, date, draw is [var way] ? way == "opengl" : null);
player.MeasureScreen("menu");
player.MeasureScreen("awards", "Safe/Awards");
player.GoBack("Done");
player.MeasureScreen("tournament", "Sheet/Tournament");
player.GoBack();
player.MeasureScreen("event", "Event/Content/EventBanner");
player.GoBack();
player.MeasureScreen("settings", "Safe/Settings");
player.GoBack();
player.MeasureScreen("calendar", "Tabs/Daily");
player.GoBack();
player.MeasureScreen("board", "Sheet/Continue");
player.MeasureDrag();
return 0;
