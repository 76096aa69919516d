namespace KivoChess.GameServices;

/// <summary>Remembers from which screen the next game will have been started.</summary>
public sealed class GameStartPlacementResolver
{
    public string? CurrentPlacement { get; private set; }

    public void TrySetPlacement(string screenId)
    {
        if (screenId is Constants.ScreenId.MainScreen or Constants.ScreenId.WinScreen or Constants.ScreenId.LoseScreen or Constants.ScreenId.DrawScreen)
            CurrentPlacement = screenId;
    }
}
