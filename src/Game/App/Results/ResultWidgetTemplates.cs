using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Templates of the panels that features show below a result, from top to bottom. Each feature adds its template once,
/// when it is set up. The panel itself decides whether it is visible.
/// </summary>
public sealed class ResultWidgetTemplates : List<AbstractWidgetController>;
