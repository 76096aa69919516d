/*
 * Takes a picture at each stop on the way from an empty menu into a game and back to a menu with a
 * saved match. Device, language and brightness form the end of each picture's name, as in
 * "menu-new-tablet-en-light".
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game.Tests.Match;

namespace KivoChess.Game.Tests;

public sealed class MenuLooks
{
    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("tablet", "en", false)]
    public void The_way_into_a_new_game(string device, string language, bool dark)
    {
        var name = $"{device}-{language}-{(dark ? "dark" : "light")}";
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);
        run.Picture($"menu-new-{name}");
        run.Tap("MainMenu/Sheet/NewGame");
        run.Seconds(0.5);
        run.Picture($"difficulty-{name}");
        run.Tap("Levels/Easy");
        run.Seconds(1);
        run.Picture($"rounds-{name}");
        run.Tap("Rounds/Safe/Sheet/Play");
        run.Until(() => run.Scene == "Game");
        run.Seconds(1);
        // Leaving keeps the match, so the next tap on the new game button brings up the
        // confirmation.
        run.Back();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);
        run.Picture($"menu-saved-{name}");
        run.Tap("MainMenu/Sheet/NewGame");
        run.Seconds(0.6);
        run.Picture($"confirm-{name}");
    }
}
