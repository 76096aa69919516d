namespace KivoChess.GameServices;

/// <summary>Saves the screen from which the next game is started, for reports.</summary>
public sealed class GameStartPlacementResolver
{
    public string? CurrentPlacement { get; private set; }

    public void TrySetPlacement(string screenId)
    {
        if (
            screenId
            is Constants.ScreenId.MainScreen
                or Constants.ScreenId.WinScreen
                or Constants.ScreenId.LoseScreen
                or Constants.ScreenId.DrawScreen
        )
            CurrentPlacement = screenId;
    }
}
