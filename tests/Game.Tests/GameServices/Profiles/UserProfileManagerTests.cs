/*
 * Checks how a player's settings are kept as one JSON text under DataKeys.UserProfile, and what is
 * left of them after a change, a restart, a deletion or damage. The tests change settings through
 * one UserProfileManager and mostly read them back through another on the same Settings, so a
 * value that was changed in memory but not saved is noticed. The world, the stores and the list of
 * files come from the SavesTest base.
 */
using System.Globalization;
using KivoChess.Core;
using KivoChess.Native;

namespace KivoChess.Game.Tests;

public sealed class UserProfileManagerTests : SavesTest
{
    /// <summary>
    /// Builds a new manager at each access, which reads the saved text again. A test that listens
    /// to events or makes several changes on one object must keep it in a variable.
    /// </summary>
    private UserProfileManager Player => new(Settings, ProjectContext.Service<IKivoAppController>());

    [Fact]
    public void A_new_player_has_the_default_settings_which_are_saved_with_the_first_change()
    {
        var player = Player;
        Assert.True(player is { IsSound: true, IsMusic: true, IsVibration: true, IsMoveConfirmActive: true });
        Assert.False(
            player.IsAutolock
                || player.IsDc
                || player.IsLiveOps
                || player.IsAwards
                || player.IsTournaments
                || player.IsShowNewMessageButton
                || player.IsFreeUndoEventSent
        );
        // Sound is already on, so nothing changes and nothing may be written.
        player.IsSound = true;
        Assert.Null(World.TextStore.Get(DataKeys.UserProfile));

        // This value is already true as well, but its setter saves all the same, and the whole
        // profile is written with it.
        player.IsMoveConfirmActive = true;
        // The install time is saved as the number from ToBinary, which also holds the kind, so
        // both the date and UTC must match.
        var installed = new DateTime(2024, 2, 29, 12, 0, 0, DateTimeKind.Utc)
            .ToBinary()
            .ToString(CultureInfo.InvariantCulture);
        Assert.Equal(
            """{"IsSound":true,"IsMusic":true,"IsAutolock":false,"IsVibration":true,"IsConfirmMoveActive":true,"IsDcEnabled":false"""
                + ""","IsLiveOpsEnabled":false,"IsTournamentsEnabled":false"""
                + $$""","InstallData":"{{installed}}","InstallVersion":"1.0.0","IsShowNewMessageButton":false,"IsFreeUndoEventSent":false}""",
            World.TextStore.Get(DataKeys.UserProfile)
        );
    }

    [Fact]
    public void Missing_values_in_saved_settings_get_their_defaults()
    {
        World.TextStore.Set(DataKeys.UserProfile, """{"IsAutolock":true}""");
        Assert.True(
            Player
                is {
                    IsSound: true,
                    IsMusic: true,
                    IsVibration: true,
                    IsMoveConfirmActive: true,
                    IsAutolock: true,
                    IsDc: false
                }
        );
    }

    [Fact]
    public void Changes_are_reported_once_and_features_change_at_the_next_start()
    {
        var player = Player;
        List<string> heard = [];
        player.IsSoundChanged += on => heard.Add($"sound {on}");
        player.IsDcStateChanged += on => heard.Add($"daily {on}");
        player.IsSound = false;
        player.IsSound = false;
        player.IsDc = true;
        player.IsTournaments = true;
        player.IsFreeUndoEventSent = true;
        // Has no effect: once the flag is set it stays set, as the check after the restart shows.
        player.IsFreeUndoEventSent = false;
        // The second change to the same sound value is silent. The feature's event comes at once,
        // although IsDc itself stays false until the restart.
        Assert.Equal(["sound False", "daily True"], heard);
        Assert.False(player.IsDc || player.IsAwards);
        Run.Restart();
        Assert.True(
            Player
                is {
                    IsSound: false,
                    IsDc: true,
                    IsAwards: true,
                    IsLiveOps: false,
                    IsTournaments: true,
                    IsFreeUndoEventSent: true
                }
        );
        // Replaces the three feature flags together: those not named here become false, and the
        // sound setting is left alone. IsAwards has no field in the saved text, yet it is true
        // with live ops alone, as it was before with the other two.
        UserProfileManager.SaveOfferedFeatures(Settings, new(LiveOps: true));
        Assert.True(Player is { IsSound: false, IsDc: false, IsAwards: true, IsLiveOps: true, IsTournaments: false });
    }

    [Fact]
    public void Deleting_the_players_data_resets_all_settings_and_keeps_the_saved_games()
    {
        var player = Player;
        List<bool> heard = [];
        player.IsAutolock = true;
        player.IsAutolockChanged += heard.Add;
        World.TextStore.Set("someone else's", "x");
        Store.SetValue(DataKeys.GameSave, new GameSave());
        Run.Frames(1);

        // Empties the whole text store, including keys that the manager did not write, and reports
        // each reset to its listeners. The saved game is in another store and stays.
        player.ClearAllUserData();
        Assert.False(World.TextStore.Has("someone else's") || World.TextStore.Has(DataKeys.UserProfile));
        Assert.Equal([false], heard);
        // The same manager must still be able to save after the deletion.
        player.IsMusic = false;
        Assert.True(Player is { IsAutolock: false, IsMusic: false });
        Assert.Equal(["game_save"], Files);

        // Deletes the file, so that it is restored from its copy. The copy must not contain the old settings either.
        Run.Restart(() => File.Delete(Path.Combine(World.Files.Data, "store.json")));
        Assert.True(Player is { IsAutolock: false, IsMusic: false });
        Assert.False(World.TextStore.Has("someone else's"));
    }

    [Fact]
    public void The_game_starts_with_damaged_settings_and_keeps_their_file()
    {
        Run.ExpectError("UserProfileManager");
        // The JSON stops in the middle of a value, so it cannot be read.
        World.TextStore.Set(DataKeys.UserProfile, """{"IsSound":fal""");
        var player = Player;
        player.IsMusic = false;
        Assert.True(Player is { IsSound: true, IsMusic: false });
        // Saving the music setting overwrites the profile, so the unreadable text must have been
        // put under a key of its own before.
        Assert.Equal("""{"IsSound":fal""", World.TextStore.Get(DataKeys.UserProfile + ".damaged"));
        Assert.Single(Problems);
    }
}
