using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// Shows a dot for each page. Each tap goes one page forward until the last one, and then one page back until the
/// first.
/// </summary>
[PackSafe]
public sealed class LiveOpsPaginator : Component
{
    /// <summary>Largest number of dots, so that a damaged pack cannot create thousands.</summary>
    private const int MaxDots = 32;

    [Authored]
    private Button _paginatorButton = null!;

    [Authored]
    private Image _activeDot = null!;

    /// <summary>
    /// Dots for the pages that are not visible. The template needs at least one, because further dots are copied from
    /// it.
    /// </summary>
    [Authored]
    private List<Image> _inactiveDots = [];

    [Authored]
    private Color _activeColor = Color.White;

    [Authored]
    private Color _inactiveColor = Color.White.WithAlpha(115 / 255f);

    private int _currentCount;
    private bool _isForwardMove = true;

    /// <summary>Raised after a tap, with true for the next page and false for the previous one.</summary>
    public event Action<bool>? OnPaginatorClick;

    public Color ActiveColor
    {
        get => _activeColor;
        set => _activeDot.Color = _activeColor = value;
    }

    public Color InactiveColor
    {
        get => _inactiveColor;
        set
        {
            _inactiveColor = value;
            foreach (var dot in _inactiveDots)
                dot.Color = value;
        }
    }

    /// <param name="count">Number of pages. A single page has no dots.</param>
    public void Configure(int count)
    {
        _currentCount = Math.Clamp(count, 1, MaxDots);
        _isForwardMove = true;
        _activeDot.Node.Parent!.Active = _currentCount > 1;
        while (_inactiveDots.Count < _currentCount - 1)
        {
            var dot = _inactiveDots[0].Copy(_inactiveDots[0].Node.Parent);
            _inactiveDots.Add(dot);
        }
        for (var i = 0; i < _inactiveDots.Count; i++)
            _inactiveDots[i].Node.Active = i < _currentCount - 1;
    }

    public void Select(int index)
    {
        if (index == _currentCount - 1)
            _isForwardMove = false;
        else if (index == 0)
            _isForwardMove = true;
        _activeDot.Node.Index = index;
    }

    protected override void OnActivated() => _paginatorButton.Clicked += OnClick;

    protected override void OnDeactivated() => _paginatorButton.Clicked -= OnClick;

    private void OnClick() => OnPaginatorClick?.Invoke(_isForwardMove);
}
