/*
 * Fills a scroll area with one label per line and stays open until Close, which the close button
 * also calls; each Show replaces the earlier lines.
 */
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>A window above the scene with lines of text that can be scrolled.</summary>
public sealed class TextWindow : Component
{
    [Authored]
    private ScrollArea _area = null!;

    [Authored]
    private Asset<Label> _line;

    [Authored]
    private Button _close = null!;

    public void Show(IEnumerable<string> lines)
    {
        // Loops over a copy, so that destroying children cannot disturb the enumeration.
        foreach (var old in _area.Content!.Children.ToArray())
            old.Destroy();
        Node.Active = true;
        foreach (var line in lines)
            _line.Value.Copy(_area.Content).Text = line;
        _area.Position = new(0, 1);
    }

    public void Close() => Node.Active = false;

    protected override void OnStarted() => _close.Clicked += Close;
}
