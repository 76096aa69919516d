namespace KivoChess.Tournaments;

/// <summary>The player. Nobody is logged in if the token is empty. A player without a name is called "You".</summary>
public sealed record AuthUserInfo(string Token, string Name = "");

/// <summary>Detects when a player logs in or out.</summary>
public sealed class TournamentsAuthManager(TournamentsManagerData data)
{
    /// <summary>Raised when a player is logged in, even if it is the same one as before.</summary>
    public event Action<string>? OnUserStartLogIn;
    public event Action<AuthUserInfo>? OnUserLogIn;
    public event Action<AuthUserInfo>? OnUserSession;
    public event Action? OnUserLogOut;

    public void OnAuth(AuthUserInfo? info)
    {
        if (info is null or { Token: "" })
        {
            if (data.UserToken.Length > 0)
                OnUserLogOut?.Invoke();
            return;
        }
        OnUserStartLogIn?.Invoke(info.Token);
        if (data.UserToken == info.Token)
        {
            data.UserName = info.Name;
            OnUserSession?.Invoke(info);
            return;
        }
        if (data.UserToken.Length > 0)
            OnUserLogOut?.Invoke();
        OnUserLogIn?.Invoke(info);
    }
}
