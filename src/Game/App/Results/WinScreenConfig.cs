namespace KivoChess.Game;

/// <summary>
/// The buttons of the result screen. Each game mode has its own; see <see
/// cref="BaseGameModeStrategy.GetWinScreenConfig"/>.
/// </summary>
/// <param name="ButtonsConfig">The buttons from top to bottom: at most one with a background and one without.</param>
public sealed record WinScreenConfig(params IReadOnlyList<WinScreenButtonConfig> ButtonsConfig);

/// <param name="IsTransparent">Whether the button has no background. Otherwise it has the accent colour.</param>
public sealed record WinScreenButtonConfig(string LocalizationKey, bool IsTransparent, Action Callback);
