/*
 * Removes the player's data through the settings of the running game and checks what is left of
 * the tournament. On the default device the test compares the token and the trial count with those
 * of the earlier player. On a tablet it checks that the menu offers the tournament again.
 */
using KivoChess.Engine;

namespace KivoChess.Tournaments.Tests;

public sealed class TournamentsControllerTests
{
    [Fact]
    public void After_the_data_is_removed_the_player_joins_as_a_new_one()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        player.JoinLeaderboard();
        // Has to be read before the removal, because the sender holds another token afterwards.
        var token = CupPlayer.Controller.Data.AppStateSender.AuthUserInfo.Token;
        run.Tap("Sheet/Tournament");
        run.Seconds(2);
        player.RemoveData();
        run.Seconds(3);
        Assert.True(run.CanTap("Sheet/NewGame"));
        Assert.NotEqual(token, CupPlayer.Controller.Data.AppStateSender.AuthUserInfo.Token);
        // JoinLeaderboard used up the three trial games and scored 200, so 3 and 0 can belong only
        // to a new player.
        Assert.Equal((3, 0), (CupPlayer.Tournament!.CalibrationGamesLeft, CupPlayer.Tournament.TotalScore));
        player.FinishRound(100);
        Assert.Equal(2, CupPlayer.Tournament.CalibrationGamesLeft);
        player.Restart();
        Assert.Equal(2, CupPlayer.Tournament.CalibrationGamesLeft);
    }

    /// <summary>On a tablet the settings are above the menu, which stays open.</summary>
    [Fact]
    public void After_the_data_is_removed_on_a_tablet_the_menu_offers_the_tournament()
    {
        using var player = new CupPlayer(DeviceProfile.Tablet);
        var run = player.Run;
        run.Tap("Safe/Settings");
        run.Seconds(1);
        player.RemoveData();
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
        Assert.True(run.CanTap("Sheet/Tournament"));
    }
}
