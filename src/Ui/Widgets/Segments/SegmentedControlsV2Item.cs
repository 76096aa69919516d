/*
 * Drives one segment of a segmented control, with two labels for the title and a badge that is
 * copied from its template once a first text arrives. Init can run again on the same segment: it
 * reuses the title and the badge and replaces the click listener. SetSelection, SetColors and
 * SetBadge then change single aspects. An existing badge is hidden and shown, not destroyed.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A segment with a title and an optional badge for news.</summary>
public sealed class SegmentedControlsV2Item : Component
{
    private const float BadgeGap = 6;

    [Authored]
    private Label _selectedText = null!;

    [Authored]
    private Label _deselectedText = null!;

    [Authored]
    private Button _button = null!;

    [Authored]
    private SegmentedControlsV2Badge _badgeTemplate = null!;

    [Authored]
    private Box _badgeParent = null!;
    private SegmentTitle? _title;
    private SegmentedControlsV2Badge? _badge;

    internal void Init(
        SegmentedControlsSetupItemV2 segment,
        bool isOn,
        SegmentedControlsColorSetup colors,
        Action onClick
    )
    {
        _title ??= new(_selectedText, _deselectedText);
        _title.SetText(segment.Title);
        _title.Show(isOn, seconds: 0);
        _button.IgnoresClicks = isOn;
        // Must follow SetText, because placing the badge measures the titles.
        SetBadge(segment.Badge, colors);
        SetColors(colors);
        // Without this, a second Init would leave the earlier action attached to the button.
        _button.RemoveClickListeners();
        _button.Clicked += onClick;
    }

    public void SetSelection(bool isSelected, float seconds)
    {
        _title?.Show(isSelected, seconds);
        _button.IgnoresClicks = isSelected;
    }

    internal void SetColors(SegmentedControlsColorSetup colors)
    {
        _title?.SetColors(colors.TextSelectedColor, colors.TextDeselectedColor);
        _badge?.Configure(colors);
    }

    internal void SetBadge(string? text, SegmentedControlsColorSetup colors)
    {
        // Null with an existing badge goes on, so that it is hidden and the titles return to the
        // middle.
        if (text is null && _badge is null)
            return;
        if (_badge is null)
        {
            _badge = _badgeTemplate.Copy(_badgeParent);
            // Earlier SetColors calls could not reach a badge that did not exist yet.
            _badge.Configure(colors);
        }
        _badge.Setup(text);
        PlaceTitleAndBadge();
    }

    /// <summary>Centres title and badge together.</summary>
    private void PlaceTitleAndBadge()
    {
        _badge!.Box.LayOutNow();
        // With a badge 14 wide and a widest title of 60, this is 20: the titles move to -10 and
        // the badge to 60 / 2 + 3 = 33.
        var badge = _badge.Node.Active ? _badge.Box.Size.X + BadgeGap : 0;
        foreach (var text in (Label[])[_selectedText, _deselectedText])
        {
            text.Node.Get<LocalizedRichFont>()?.StartNow(); // otherwise the text would be measured in another font
            text.Box.Offset = new(-badge / 2, 0);
        }
        _badge.Box.Offset = new(
            Math.Max(_selectedText.PreferredWidth, _deselectedText.PreferredWidth) / 2 + BadgeGap / 2,
            0
        );
    }
}

/// <summary>A small badge that shows news.</summary>
public sealed class SegmentedControlsV2Badge : Component
{
    [Authored]
    private Label _text = null!;

    [Authored]
    private Image _background = null!;

    public void Configure(SegmentedControlsColorSetup colors)
    {
        _text.Color = colors.BadgeTextColor;
        _background.Color = colors.BadgeColor;
    }

    /// <param name="text">Null hides the badge.</param>
    public void Setup(string? text)
    {
        Node.Active = text is not null;
        if (text is not null)
            _text.Text = text;
    }
}
