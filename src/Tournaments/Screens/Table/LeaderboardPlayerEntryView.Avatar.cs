/*
 * Places an avatar at the left of a leaderboard row, where the name would otherwise begin. The
 * view is copied from the game's template on first use and then reused for whichever player the
 * row shows.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>The player's picture before his name, in games that have one.</summary>
public sealed partial class LeaderboardPlayerEntryView
{
    [Authored] private float _avatarPaddingToRight = 8;
    private PlayerAvatarView? _avatarView;
    private float _nameBeginsAt;

    /// <summary>
    /// Room that the avatar takes: a width of 40 with a padding of 8 gives 48, and a row without an
    /// avatar gives 0.
    /// </summary>
    private float AvatarRoom => _avatarView is { } view ? view.RectTransform.Size.X + _avatarPaddingToRight : 0;

    protected override void OnCreated() => _nameBeginsAt = _username?.Box.Insets.Left ?? 0;

    private void ShowAvatar(LeaderboardUserData player)
    {
        if (TournamentsController.Instance!.Data.AvatarController is not { AvatarViewTemplate: { } template } avatars) return;
        if (_avatarView is null)
        {
            _avatarView = template.Copy(Node);
            var box = _avatarView.RectTransform;
            (box.Anchors, box.Pivot, box.Offset) = (new(new(0, 0.5f), new(0, 0.5f)), new(0, 0.5f), new Vector2(_nameBeginsAt, 0));
        }
        // Clears the previous player's picture, which would otherwise stay until the new one is
        // loaded.
        _avatarView.SetAvatar(null);
        _avatarView.Init(avatars.GetUserStage(player.Name, player.IsPlayer));
        avatars.LoadUserAvatar(player.Name, player.IsPlayer, picture =>
        {
            // The row may show somebody else by now.
            if (Alive && Entry.Player == player) _avatarView.SetAvatar(picture);
        });
    }
}
