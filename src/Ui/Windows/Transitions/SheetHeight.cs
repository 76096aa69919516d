using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Makes a sheet as high as its content, up to a limit. Belongs onto the content. While several pages of a sheet are
/// visible, all have the height of the one on top, because they look like a single sheet.
/// </summary>
public sealed class SheetHeight : Component, ISizeHook
{
    /// <summary>The visible pages, with the top one at the end.</summary>
    private sealed class VisiblePages : List<SheetHeight>;

    /// <summary>
    /// Height of a long sheet. In a window that is not upright, it reaches from the heads of the board's upper pieces
    /// to the lower edge of the board.
    /// </summary>
    private const float MaxHeight = 761;

    /// <summary>Boxes with the size of the whole sheet.</summary>
    [Authored]
    private Box[] _frames = [];

    /// <summary>Distance of the content from the upper edge of its parent.</summary>
    private float _contentTop;

    /// <summary>Height of the page that was on top before, from which the sheet changes its height.</summary>
    private float _previousHeight;

    /// <summary>Progress of this change, from 0 to 1.</summary>
    private float _progress = 1;

    private Tween? _change;

    private VisiblePages Pages => World.Shared<VisiblePages>();

    /// <summary>Height that the page needs to show its content without scrolling.</summary>
    private float FullHeight => _frames[0].Size.Y - ((Box)Node.Parent!).Size.Y + _contentTop + Box.Size.Y;

    /// <summary>Gives the sheet the height of this page.</summary>
    public void MoveToTop(bool isAnimated = true)
    {
        var previous = Pages.LastOrDefault();
        if (previous == this && isAnimated)
            return;
        Pages.Remove(this);
        Pages.Add(this);
        _change?.Stop();
        _progress = 1;
        if (isAnimated && previous is not null)
        {
            _previousHeight = previous._frames[0].Size.Y;
            _change = Tween
                .Value(0, 1, KivoTransition.AnimationDuration, SetProgress)
                .Ease(AnimationUtils.DefaultCurve)
                .RealTime()
                .EndWith(this);
            _progress = 0;
        }
        Apply();
    }

    /// <summary>Gives the sheet the height of the page below, while this one disappears.</summary>
    public void LeaveTop()
    {
        if (Pages is [.., var below, _])
            below.MoveToTop();
    }

    protected override void OnCreated() => _contentTop = Box.Insets.Top;

    protected override void OnActivated() => MoveToTop();

    protected override void OnDeactivated()
    {
        _change?.Stop();
        Pages.Remove(this);
        Pages.LastOrDefault()?.Apply();
    }

    void ISizeHook.OnSizeChanged() => Apply();

    private void SetProgress(float progress)
    {
        _progress = progress;
        Apply();
    }

    private void Apply()
    {
        if (Pages.LastOrDefault() != this)
            return;
        var height = float.Lerp(_previousHeight, MathF.Min(FullHeight, MaxHeight), _progress);
        foreach (var page in Pages)
        foreach (var frame in page._frames)
            frame.SetSize(Axis.Vertical, height);
    }
}
