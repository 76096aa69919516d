namespace KivoChess.Tournaments;

/// <summary>The player. Nobody is logged in if the token is empty. A player without a name is called "You".</summary>
public sealed record AuthUserInfo(string Token, string Name = "");

/// <summary>Compares the current player with the last one.</summary>
public sealed class TournamentsAuthManager(TournamentsManagerData data)
{
    /// <summary>Raised when a player is there, even if it is still the same one.</summary>
    public event Action<string>? OnUserStartLogIn;
    public event Action<AuthUserInfo>? OnUserLogIn, OnUserSession;
    public event Action? OnUserLogOut;

    public void OnAuth(AuthUserInfo? info)
    {
        if (info is null or { Token: "" })
        {
            if (data.UserToken.Length > 0) OnUserLogOut?.Invoke();
            return;
        }
        OnUserStartLogIn?.Invoke(info.Token);
        if (data.UserToken == info.Token)
        {
            data.UserName = info.Name;
            OnUserSession?.Invoke(info);
            return;
        }
        if (data.UserToken.Length > 0) OnUserLogOut?.Invoke();
        OnUserLogIn?.Invoke(info);
    }
}
