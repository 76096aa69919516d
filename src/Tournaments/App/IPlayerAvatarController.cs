using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Where a game has pictures of its players, the table shows them. This one has none.</summary>
public interface IPlayerAvatarController
{
    /// <summary>What a picture is shown in; null for a table without.</summary>
    PlayerAvatarView? AvatarViewTemplate { get; }

    /// <param name="callback">Comes when the picture is there, or never.</param>
    void LoadUserAvatar(string userName, bool isPlayer, Action<Picture?> callback);
    int GetUserStage(string userName, bool isPlayer);

    /// <summary>No table shows them any more.</summary>
    void UnloadUnusedAvatars();
}

/// <summary>A player's picture in his row. Games derive their own.</summary>
public class PlayerAvatarView : Component
{
    public virtual Box RectTransform => Box;

    /// <param name="stage">How far the player has come, for a frame that shows it.</param>
    public virtual void Init(int stage) { }
    public virtual void SetAvatar(Picture? avatar) { }
}
