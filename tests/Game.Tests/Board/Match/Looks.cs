/*
 * Plays the opening of a game on several devices, in two languages and in both colour schemes, and
 * takes pictures of it. It asserts nothing itself; a run fails only if a step does.
 */
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game.Tests.Match;

public sealed class Looks
{
    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone-short", "ar", true)]
    [InlineData("phone", "en", true)]
    [InlineData("tablet", "en", false)]
    [InlineData("tablet", "ar", false)]
    public void The_first_game(string device, string language, bool dark)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        for (var i = 0; i < 12; i++) player.Move();
        run.Until(() => player.MayMove);
        var name = $"{device}-{language}{(dark ? "-dark" : "")}";
        run.Picture($"game-{name}");
        // The start of an available move is sure to hold a piece that can be selected and has a
        // target to show.
        player.Touch(player.Game.AllAvailableMoves()[^1].Start);
        run.Picture($"game-{name}-selected");
        if (device != "tablet") return;
        run.Turn();
        run.Seconds(0.5);
        run.Picture($"game-{name}-landscape");
    }
}
