using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Provides pictures of the players for the leaderboard. This game has none.</summary>
public interface IPlayerAvatarController
{
    /// <summary>Template that shows a picture, or null for a leaderboard without pictures.</summary>
    PlayerAvatarView? AvatarViewTemplate { get; }

    /// <param name="callback">Called when the picture is loaded, or never.</param>
    void LoadUserAvatar(string userName, bool isPlayer, Action<Picture?> callback);
    int GetUserStage(string userName, bool isPlayer);

    /// <summary>Called when no leaderboard shows pictures any more.</summary>
    void UnloadUnusedAvatars();
}

/// <summary>A player's picture in his row. Games derive their own class.</summary>
public class PlayerAvatarView : Component
{
    public virtual Box RectTransform => Box;

    /// <param name="stage">The player's progress, for a frame that shows it.</param>
    public virtual void Init(int stage) { }

    public virtual void SetAvatar(Picture? avatar) { }
}
