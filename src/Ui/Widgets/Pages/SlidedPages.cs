using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>The pages of a popup that shows them side by side.</summary>
[PackSafe]
public sealed class SlidedPages
{
    /// <summary>Template of one page. Its number is unique within the asset.</summary>
    public struct TutorialPage
    {
        [Authored]
        public int Id;

        [Authored]
        public Asset<Node> Page;
    }

    [Authored]
    public List<TutorialPage> Pages { get; set; } = [];
}

/// <summary>Data for opening a popup with pages. Popups that need more data derive from it.</summary>
public class PagesSettings
{
    public required SlidedPages Pages { get; init; }
}
