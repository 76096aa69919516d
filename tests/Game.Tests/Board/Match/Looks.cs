using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game.Tests.Match;

public sealed class Looks
{
    [Fact]
    public void The_first_game()
    {
        using var run = TestRun.Start(world => world.Scenes.Load("Menu"), DeviceProfile.PhoneShort);
        run.Seconds(0.5);
        run.Picture("menu");
        run.Tap("Sheet/NewGame");
        run.Until(() => run.Scene == "Game");
        run.Seconds(1);
        run.Picture("game");
    }
}
