using KivoChess.Game.Benchmarks;

// dotnet run -c Release --project benchmarks/Game.Benchmarks -- FOLDER DATE
// A copy of this data folder is played with, on this day: what takes time is what a player has gathered. He has to be on the tournament's table
// and in an event by then, to have read what these and the calendar explain the first time, and to have a game to go on with; else it ends at the first
// of them that is missing.
if (args is not [var folder, var date])
{
    Console.Error.WriteLine("Needs the data folder of a player, and the day on which he plays, such as 2026-12-23");
    return 2;
}
using var player = new ScreenTimer(folder, date);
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
return 0;
