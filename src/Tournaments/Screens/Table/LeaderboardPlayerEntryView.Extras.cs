/*
 * Adds two optional decorations to a leaderboard row: an avatar on the left and an icon beside the
 * points. OnCreated records where the name begins and creates the icon if the settings ask for it,
 * while the avatar is copied only when a player is first shown. AvatarWidth and PlaceSpecialIcon
 * give the room that each takes, which is 0 if it is absent.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>
/// This part shows the avatar before the name and the icon before the points, in games that have them.
/// </summary>
public sealed partial class LeaderboardPlayerEntryView
{
    [Authored]
    private float _avatarPaddingToRight = 8;

    [Authored]
    private Asset<Node> _specialIconTemplate;

    [Authored]
    private float _specialIconPaddingToLeft = 8;

    [Authored]
    private float _specialIconPaddingToRight = 4;
    private PlayerAvatarView? _avatarView;
    private Box? _specialIcon;
    private float _nameInset;

    private float AvatarWidth => _avatarView is { } view ? view.RectTransform.Size.X + _avatarPaddingToRight : 0;

    protected override void OnCreated()
    {
        // Read once at creation, so the avatar's position does not depend on later changes to the
        // name's inset.
        _nameInset = _username?.Box.Insets.Left ?? 0;
        ConfigureSpecialIcon();
    }

    private void ConfigureSpecialIcon()
    {
        // Without the setting or a template _specialIcon stays null, and PlaceSpecialIcon then
        // returns 0.
        if (
            TournamentsController.Instance is not { Settings.UseSpecialIconOnPlayers: true }
            || !_specialIconTemplate.IsSet
        )
            return;
        _specialIcon = (Box)_specialIconTemplate.Value.Copy(Node);
        // Anchor and pivot lie at the middle of the right edge, so the offset set later is the
        // position of the icon's right edge.
        _specialIcon.Anchors = new(new(1, 0.5f), new(1, 0.5f));
        _specialIcon.Pivot = new(1, 0.5f);
    }

    /// <returns>Width of the icon with its margins, or 0 without an icon.</returns>
    private float PlaceSpecialIcon(Label score)
    {
        if (_specialIcon is not { } icon)
            return 0;
        // Puts the icon just left of the points, so their text must be set before this is called.
        // With a score offset of -10, a text width of 50 and a right padding of 4, the icon ends
        // at -64. An icon 20 wide with margins of 8 and 4 then returns 32.
        icon.Offset = new(score.Box.Offset.X - score.PreferredWidth - _specialIconPaddingToRight, 0);
        return icon.Size.X + _specialIconPaddingToLeft + _specialIconPaddingToRight;
    }

    private void ShowAvatar(LeaderboardUserData player)
    {
        // Games without an avatar controller or template leave the row without an avatar.
        if (TournamentsController.Instance!.Data.AvatarController is not { AvatarViewTemplate: { } template } avatars)
            return;
        if (_avatarView is null)
        {
            _avatarView = template.Copy(Node);
            var box = _avatarView.RectTransform;
            box.Anchors = new(new(0, 0.5f), new(0, 0.5f));
            box.Pivot = new(0, 0.5f);
            box.Offset = new Vector2(_nameInset, 0);
        }
        // The view is reused, so the old picture is removed before the new one is requested.
        _avatarView.SetAvatar(null);
        _avatarView.Init(avatars.GetUserStage(player.Name, player.IsPlayer));
        avatars.LoadUserAvatar(player.Name, player.IsPlayer, picture =>
        {
            // The row may show another player when the avatar is loaded.
            if (Alive && Entry.Player == player)
                _avatarView.SetAvatar(picture);
        });
    }
}
