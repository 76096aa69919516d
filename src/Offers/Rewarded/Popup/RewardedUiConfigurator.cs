using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Offers;

/// <summary>Adapts the size of the popup to its title, its content, and its two or three buttons.</summary>
public sealed class RewardedUiConfigurator : Component
{
    [Authored]
    private Box _rootRectTransform = null!;

    [Authored]
    private Box _contentRectTransform = null!;

    [Authored]
    private Box _titleRectTransform = null!;

    /// <summary>
    /// Boxes of the buttons. The first one is for the special button, and is skipped if there is none.
    /// </summary>
    [Authored]
    private List<Box> _buttonsRectTransforms = [];

    [Authored]
    private float _minBounds = 16;

    [Authored]
    private float _maxWidth = 327;

    [Authored]
    private float _spaceBeforeTitle = 32;

    [Authored]
    private float _minTitleHeight = 28;

    [Authored]
    private float _spaceBetweenButtons = 10;

    [Authored]
    private float _buttonSize = 50;

    [Authored]
    private float _spaceAfterAll = 16;

    public void Configure(RewardedPopupContentBase content, bool hasSpecial, LocalizedRichTextField title)
    {
        // Sets the width first, because the height of the title depends on it.
        _contentRectTransform.SetSize(
            Axis.Horizontal,
            MathF.Min(_maxWidth, _rootRectTransform.Size.X - 2 * _minBounds)
        );
        title.StartNow(); // otherwise the label would not have its text yet
        var titleHeight = MathF.Max(title.Node.Get<Label>()!.PreferredHeight, _minTitleHeight);
        var contentHeight = content.GetHeight();
        content.SetRtHeight(contentHeight);

        _titleRectTransform.Place(Edge.Top, _spaceBeforeTitle, titleHeight);
        var top = _spaceBeforeTitle + titleHeight;
        content.Box.Place(Edge.Top, top, contentHeight);
        top += contentHeight;
        foreach (var place in _buttonsRectTransforms.Skip(hasSpecial ? 0 : 1))
        {
            place.Place(Edge.Top, top, _buttonSize);
            top += _buttonSize + _spaceBetweenButtons;
        }
        _contentRectTransform.SetSize(Axis.Vertical, top - _spaceBetweenButtons + _spaceAfterAll);
    }
}
