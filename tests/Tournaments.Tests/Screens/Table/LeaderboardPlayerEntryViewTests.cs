/*
 * Checks that a row which is used again for another player ignores a picture that was requested
 * for the previous one. The test class is itself the avatar controller: it keeps the callbacks
 * instead of loading pictures, so the test decides when each picture arrives. Face records what
 * the row passes to it.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments.Tests;

/// <summary>Leaderboards in an app whose players have avatars.</summary>
public sealed class LeaderboardPlayerEntryViewTests : IPlayerAvatarController
{
    /// <summary>
    /// The requests stay in the order in which the row made them, so index 0 belongs to Marta and
    /// index 1 to Oskar.
    /// </summary>
    private readonly List<(string Name, Action<Picture?> Arrived)> _requests = [];

    private sealed class Face : PlayerAvatarView
    {
        public Picture? Picture;

        public override void SetAvatar(Picture? avatar) => Picture = avatar;
    }

    public PlayerAvatarView? AvatarViewTemplate { get; private set; }

    void IPlayerAvatarController.LoadUserAvatar(string userName, bool isPlayer, Action<Picture?> callback) =>
        _requests.Add((userName, callback));

    int IPlayerAvatarController.GetUserStage(string userName, bool isPlayer) => 0;

    void IPlayerAvatarController.UnloadUnusedAvatars() { }

    [Fact]
    public void A_late_avatar_is_not_shown_for_the_next_player_in_the_same_row()
    {
        using var player = new CupPlayer();
        var template = new Box("Face") { ExtraSize = new(30, 30) };
        AvatarViewTemplate = template.Add<Face>();
        var (data, settings) = (CupPlayer.Controller.Data, CupPlayer.Controller.Settings);
        // The copy made by "with" differs from the data in use only in its avatar controller.
        new TournamentsController().Initialize(data with { AvatarController = this }, settings);
        var board = player
            .Run.World.Assets.Load<LeaderboardView>("widgets/tournaments/board")
            .Copy(player.Run.World.First<WindowsManager>()!.Node);
        var row = board.Node.AllBelow<LeaderboardPlayerEntryView>().First();
        row.Node.Active = true;
        var picture = player.Run.World.Assets.Load<Picture>("icons/cup");

        Show("Marta");
        Show("Oskar");
        var face = row.Node.AllBelow<Face>().Single();
        // Marta's picture arrives when the row already shows Oskar, so it must be dropped. Oskar's
        // own picture must still get through afterwards.
        _requests[0].Arrived(picture);
        Assert.Null(face.Picture);
        _requests[1].Arrived(picture);
        Assert.Same(picture, face.Picture);
        // The pattern fails if the node is missing, is not a Box, or has a left inset of 90 or
        // less.
        Assert.True(row.Node.Find("Name") is Box { Insets.Left: > 90 });

        void Show(string name) =>
            row.Show(new(new(new() { Name = name }, isMaxScore: false), 4, 10, null, false, false));
    }
}
