namespace KivoChess.Tournaments;

/// <summary>Who plays: an empty token is nobody, and a player without a name is called "You".</summary>
public sealed record AuthUserInfo(string Token, string Name = "");

/// <summary>Compares who plays now with who played last.</summary>
public sealed class TournamentsAuthManager(TournamentsManagerData data)
{
    /// <summary>Somebody is there, whether he was before or not.</summary>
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
