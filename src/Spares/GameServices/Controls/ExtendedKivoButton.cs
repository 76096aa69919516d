using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>
/// A button whose text and look are set by code. It uses the first image and the first label among its children.
/// </summary>
public sealed class ExtendedKivoButton : KivoButton
{
    private Image? BackgroundImage => field ??= Node.GetBelow<Image>();
    private Label? Title => field ??= Node.GetBelow<Label>();

    public bool Interactable
    {
        get => Button.Interactable;
        set => Button.Interactable = value;
    }

    public void SetTitle(string title) => Title?.Text = title;

    public void SetTextColor(Color color) => Title?.Color = color;

    public void SetSprite(Picture picture) => BackgroundImage?.Picture = picture;

    public void SetBgColor(Color color) => BackgroundImage?.Color = color;

    /// <summary>Shows or hides the button. It keeps its place in the layout.</summary>
    public void SetVisible(bool isVisible)
    {
        Interactable = isVisible;
        BackgroundImage?.Enabled = isVisible;
        Title?.Enabled = isVisible;
    }

    /// <summary>
    /// Fits the width to the title. If the title is too long for the maximum, it gets smaller letters.
    /// </summary>
    public void SetWidthByText(float padding, float maximum = float.PositiveInfinity)
    {
        if (Title is not { } title)
            return;
        title.AutoSize = false;
        var width = title.PreferredWidth + padding;
        title.AutoSize = width > maximum;
        if (title.AutoSize)
            title.Box.SetSize(Axis.Horizontal, maximum - padding);
        width = MathF.Min(width, maximum);
        if (Node.Get<SizeHint>() is { } hint)
            hint.MinWidth = hint.PreferredWidth = width;
        else
            Box.SetSize(Axis.Horizontal, width);
    }
}
