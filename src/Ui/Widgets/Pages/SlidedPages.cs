using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Pages that a popup shows side by side.</summary>
[PackSafe]
public sealed class SlidedPages
{
    /// <summary>The template of one page, and a number that tells it from the others of the asset.</summary>
    public struct TutorialPage
    {
        [Authored] public int Id;
        [Authored] public Asset<Node> Page;
    }

    [Authored] public List<TutorialPage> Pages { get; set; } = [];
}

/// <summary>What a popup with pages is opened with; popups that need more derive from it.</summary>
public class PagesSettings
{
    public required SlidedPages Pages { get; init; }
}
