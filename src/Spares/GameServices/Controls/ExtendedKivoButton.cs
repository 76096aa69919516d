using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>A button whose words and look are decided by code. Its surface is the first picture below it, its title the first text.</summary>
public sealed class ExtendedKivoButton : KivoButton
{
    private Image? Surface => field ??= Node.GetBelow<Image>();
    private Label? Title => field ??= Node.GetBelow<Label>();

    public bool Interactable { get => Button.Interactable; set => Button.Interactable = value; }

    public void SetTitle(string title) => Title?.Text = title;
    public void SetTextColor(Color color) => Title?.Color = color;
    public void SetSprite(Picture picture) => Surface?.Picture = picture;
    public void SetBgColor(Color color) => Surface?.Color = color;

    /// <summary>An invisible button keeps its place.</summary>
    public void SetVisible(bool isVisible)
    {
        Interactable = isVisible;
        Surface?.Enabled = isVisible;
        Title?.Enabled = isVisible;
    }

    /// <summary>Makes the button as wide as its title, with room beside it. A longer title than fits into the maximum gets smaller letters.</summary>
    public void SetWidthByText(float padding, float maximum = float.PositiveInfinity)
    {
        if (Title is not { } title) return;
        title.AutoSize = false;
        var width = title.PreferredWidth + padding;
        title.AutoSize = width > maximum;
        if (title.AutoSize) title.Box.SetSize(Axis.Horizontal, maximum - padding);
        width = MathF.Min(width, maximum);
        if (Node.Get<SizeHint>() is { } hint) hint.MinWidth = hint.PreferredWidth = width;
        else Box.SetSize(Axis.Horizontal, width);
    }
}
