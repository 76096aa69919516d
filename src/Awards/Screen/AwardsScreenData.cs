using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>How the awards screen is opened, when not as usual.</summary>
/// <param name="IsBackButtonType">The screen is one step on a longer way, so it has a way back in place of an end.</param>
/// <param name="CloseTransition">Unless said, it goes down.</param>
public sealed record AwardsScreenData(bool IsBackButtonType = false, IWindowTransition? CloseTransition = null);
