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
using var player = new Visitor(folder, date);
player.Visit("menu");
player.Visit("awards", "Safe/Awards");
player.Return("Done");
player.Visit("tournament", "Sheet/Tournament");
player.Return();
player.Visit("event", "Event/Content/EventBanner");
player.Return();
player.Visit("settings", "Safe/Settings");
player.Return();
player.Visit("calendar", "Tabs/Daily");
player.Return();
player.Visit("board", "Sheet/Continue");
return 0;
