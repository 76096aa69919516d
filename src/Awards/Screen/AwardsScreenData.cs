using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>Settings for the awards screen.</summary>
/// <param name="IsBackButtonType">Whether the screen has a back button instead of a "done" button.</param>
/// <param name="CloseTransition">Animation for closing the screen. If null, the screen slides down.</param>
public sealed record AwardsScreenData(bool IsBackButtonType = false, IWindowTransition? CloseTransition = null);
