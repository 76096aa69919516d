using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// The blocks that features put below the results of matches and levels, from the top. A feature adds its template once, when it is set up;
/// every mode but the lesson shows them, and each block says itself when it wants to be seen.
/// </summary>
public sealed class ResultBlocks : List<AbstractWidgetController>;
