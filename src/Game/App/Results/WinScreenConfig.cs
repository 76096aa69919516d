namespace KivoChess.Game;

/// <summary>What the result screen offers the player to do next. Each mode has its own; see <see cref="BaseGameModeStrategy.GetWinScreenConfig"/>.</summary>
/// <param name="ButtonsConfig">From the top; at most one of each look.</param>
public sealed record WinScreenConfig(params IReadOnlyList<WinScreenButtonConfig> ButtonsConfig);

/// <param name="IsTransparent">Text alone; else the button has the accent.</param>
public sealed record WinScreenButtonConfig(string LocalizationKey, bool IsTransparent, Action Callback);
