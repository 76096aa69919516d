using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Offers;

/// <summary>Makes the popup as large as what is in it: title, content, and two buttons or three.</summary>
public sealed class RewardedUiConfigurator : Component
{
    [Authored] private Box _rootRectTransform = null!, _contentRectTransform = null!, _titleRectTransform = null!;

    /// <summary>The special button's place comes first; it is left out where there is none.</summary>
    [Authored] private List<Box> _buttonsRectTransforms = [];

    [Authored] private float _minBounds = 16, _maxWidth = 327;
    [Authored] private float _spaceBeforeTitle = 32, _minTitleHeight = 28, _spaceBetweenButtons = 10, _buttonSize = 50, _spaceAfterAll = 16;

    public void Configure(RewardedPopupContentBase content, bool hasSpecial, LocalizedRichTextField title)
    {
        // Width first: the title's height depends on it.
        _contentRectTransform.SetSize(Axis.Horizontal, MathF.Min(_maxWidth, _rootRectTransform.Size.X - 2 * _minBounds));
        title.StartNow();       // or the label would not have its text yet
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
