/*
 * Holds two looks, each with its own label, and shows one of them at a time.
 */
using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>A button for one number of wins. It looks different while it is selected.</summary>
public sealed class GameOptionsRoundButtonView : Component
{
    [Authored]
    private Node _selected = null!;

    [Authored]
    private Node _notSelected = null!;

    [Authored]
    private Label _selectedText = null!;

    [Authored]
    private Label _notSelectedText = null!;

    [Authored]
    public Button Button { get; private set; } = null!;

    /// <summary>
    /// Both labels get the number, so SetSelected only has to swap the nodes. The invariant culture
    /// keeps the digits independent of the player's language.
    /// </summary>
    public void SetRoundText(int wins) =>
        _selectedText.Text = _notSelectedText.Text = wins.ToString(CultureInfo.InvariantCulture);

    public void SetSelected(bool isSelected)
    {
        _selected.Active = isSelected;
        _notSelected.Active = !isSelected;
    }
}
