using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// The bar at the bottom with a tab for each main screen. Each screen sets the tabs and marks its own as selected. On
/// phones all tabs have the same width, on tablets the width depends on the caption.
/// </summary>
public class TabBarController : Component, ISizeHook, ILateFrameHook
{
    private const float MinWidth = 0.01f;

    [Authored]
    private Box _contentParent = null!;

    [Authored]
    private Box _buttonsParent = null!;

    [Authored]
    private TabBarButton[] _buttonsTemplatesPhone = [];

    [Authored]
    private TabBarButton[] _buttonsTemplatesTablet = [];

    [Authored]
    private float _heightPhones = 56;

    [Authored]
    private float _heightTablets = 50;

    /// <summary>Width of the outer margins on tablets, relative to the gap between two tabs.</summary>
    [Authored]
    private float _tabletOffsetsMultiplier = 1.06f;

    /// <summary>
    /// Distance between the middles of neighbouring tabs on tablets, which are then centred on the bar. 0 distributes
    /// them over the whole bar.
    /// </summary>
    [Authored]
    private float _tabletTabDistance;

    private readonly List<TabBarButton> _buttons = [];
    private TabBarButton? _actualButton;
    private Action<TabBarButtonType>? _onClick;
    private Action? _onPlaySound;
    private bool _isSubscribed;
    private bool _isLayoutStale;

    /// <summary>Sets the tabs. If their number stays the same, only changes the selected tab.</summary>
    public virtual void SetButtons(IReadOnlyList<TabBarButtonType> types, TabBarButtonType active)
    {
        if (types.Count != _buttons.Count)
        {
            Create(types, active);
            return;
        }
        if (_actualButton is not null)
            _actualButton.State = false;
        foreach (var button in _buttons)
            UpdateState(button, active);
    }

    /// <param name="onPlaySound">Called for clicks that select another tab.</param>
    public virtual void Subscribe(Action<TabBarButtonType>? onClick, Action? onPlaySound = null)
    {
        if (_isSubscribed)
            return;
        _isSubscribed = true;
        _onClick = onClick;
        _onPlaySound = onPlaySound;
        foreach (var button in _buttons)
            button.OnSubscribe(OnButtonClick);
        if (LocalizationControllerBase.Instance is { } texts)
            texts.OnLanguageChange += LayOutLater;
    }

    public virtual void Unsubscribe()
    {
        if (!_isSubscribed)
            return;
        _isSubscribed = false;
        _onClick = null;
        _onPlaySound = null;
        foreach (var button in _buttons)
            button.OnUnsubscribe();
        UnsubscribeLanguage();
    }

    public virtual void Show()
    {
        _contentParent.SetSize(Axis.Vertical, GetPreferredHeight());
        _contentParent.Active = true;
        foreach (var button in _buttons)
            button.Initialize();
        UpdateLayout();
    }

    public virtual void Hide() => _contentParent.Active = false;

    public float GetPreferredHeight() => ScreenUtils.IsTablet ? _heightTablets : _heightPhones;

    protected virtual void OnButtonClick(TabBarButtonType type)
    {
        if (_actualButton?.Type != type)
            _onPlaySound?.Invoke();
        if (_actualButton is not null)
            _actualButton.State = false;
        if (_buttons.Find(button => button.Type == type) is { } clicked)
            UpdateState(clicked, type);
        _onClick?.Invoke(type);
    }

    protected override void OnDestroyed() => UnsubscribeLanguage();

    void ISizeHook.OnSizeChanged() => UpdateLayout();

    void ILateFrameHook.OnLateFrame()
    {
        if (_isLayoutStale)
            UpdateLayout();
    }

    /// <summary>
    /// Updates the layout at the end of the frame, because the captions may not have the new language yet.
    /// </summary>
    private void LayOutLater() => _isLayoutStale = true;

    private void UnsubscribeLanguage()
    {
        if (LocalizationControllerBase.Instance is { } texts)
            texts.OnLanguageChange -= LayOutLater;
    }

    /// <summary>Creates the tabs. The first child of the row is no tab, and stays.</summary>
    private void Create(IReadOnlyList<TabBarButtonType> types, TabBarButtonType active)
    {
        foreach (var button in _buttons)
            button.Node.Destroy();
        _buttons.Clear();
        _actualButton = null;
        var templates = ScreenUtils.IsTablet ? _buttonsTemplatesTablet : _buttonsTemplatesPhone;
        foreach (var type in types)
        {
            if (Array.Find(templates, template => template.Type == type) is not { } template)
            {
                World.Log.Warn($"{this} has no template for the tab {type}");
                continue;
            }
            var button = template.Copy(_buttonsParent);
            button.Node.Active = true;
            button.Node.Index = _buttons.Count + 1;
            _buttons.Add(button);
            UpdateState(button, active);
            if (_isSubscribed)
                button.OnSubscribe(OnButtonClick);
            if (_contentParent.Active)
                button.Initialize();
        }
        UpdateLayout();
    }

    private void UpdateState(TabBarButton button, TabBarButtonType active)
    {
        button.State = button.Type == active;
        if (button.State)
            _actualButton = button;
    }

    private void UpdateLayout()
    {
        _isLayoutStale = false;
        var width = _buttonsParent.Size.X;
        if (!Alive || _buttons.Count == 0 || width < MinWidth)
            return;
        if (ScreenUtils.IsTablet)
            LayOutTablet(width);
        else
        {
            LayOut(_ => width / _buttons.Count, margin: 0, gap: 0);
            UnifyFontSize();
        }
    }

    private void LayOutTablet(float width)
    {
        if (_tabletTabDistance * _buttons.Count is > 0 and var needed && needed <= width)
        {
            for (var i = 0; i < _buttons.Count; i++)
                _buttons[i]
                    .SetPlaceFromMiddle((i - (_buttons.Count - 1) / 2f) * _tabletTabDistance, _tabletTabDistance);
            return;
        }
        var preferred = _buttons.Sum(button => button.GetPreferredWidth());
        var free = width - preferred;
        if (free >= 0)
        {
            var gap = free / (2 * _tabletOffsetsMultiplier + _buttons.Count - 1);
            LayOut(button => button.GetPreferredWidth(), _tabletOffsetsMultiplier * gap, gap);
            return;
        }
        LayOut(button => button.GetPreferredWidth() * width / preferred, margin: 0, gap: 0);
        UnifyFontSize();
    }

    private void LayOut(Func<TabBarButton, float> widthOf, float margin, float gap)
    {
        var x = margin;
        foreach (var button in _buttons)
        {
            var width = widthOf(button);
            button.SetPlace(x, width);
            x += width + gap;
        }
    }

    /// <summary>Gives all captions the font size that the longest one needs.</summary>
    private void UnifyFontSize()
    {
        Label[] captions = [.. _buttons.Select(button => button.Text).OfType<Label>()];
        if (captions.Length == 0)
            return;
        foreach (var caption in captions)
            caption.AutoSize = true;
        var smallest = captions.Min(caption => caption.Size);
        foreach (var caption in captions)
        {
            caption.AutoSize = false;
            caption.Size = smallest;
        }
    }
}
