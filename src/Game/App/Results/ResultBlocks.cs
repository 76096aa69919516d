using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Templates of the blocks that features show below results, from top to bottom. A feature adds its template once, when it is set up. All game modes
/// except the tutorial show the blocks, and each block decides whether it is visible.
/// </summary>
public sealed class ResultBlocks : List<AbstractWidgetController>;
