using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Fits a popup's width to the screen, and its height to its content. Sizes are in units.</summary>
public abstract class LiveOpsPopupConfiguratorBase : Component
{
    [Authored]
    protected Box _popupRt = null!;

    [Authored]
    protected float _minIndent = 16;

    [Authored]
    protected float _maxWidth = 327;

    public float Width { get; private set; }

    public void ConfigureWidth(WindowsManager? windowsManager)
    {
        Width = _maxWidth;
        if (windowsManager?.Canvas is not { } canvas)
            return;
        Width = MathF.Min(_maxWidth, canvas.Box.Size.X - 2 * _minIndent);
        _popupRt.SetSize(Axis.Horizontal, Width);
    }

    protected void SetHeight(float height) => _popupRt.SetSize(Axis.Vertical, height);
}

/// <summary>Fits a popup that has one part of variable height.</summary>
[PackSafe]
public sealed class LiveOpsPopupDynamicConfigurator : LiveOpsPopupConfiguratorBase
{
    [Authored]
    private float _staticHeight;

    public float Height { get; private set; }

    public void ConfigureHeight(float dynamicHeight) => SetHeight(Height = _staticHeight + dynamicHeight);
}

/// <summary>
/// Fits the finish popup. It has a title, a picture, sometimes a timer, and a text, one below the other.
/// </summary>
[PackSafe]
public sealed class LiveOpsFinishPopupDynamicConfigurator : LiveOpsPopupConfiguratorBase
{
    [Authored]
    private float _titleSingleLineHeight = 29;

    [Authored]
    private float _heightBeforeMainAsset = 76;

    [Authored]
    private float _timerHeight = 44;

    [Authored]
    private float _afterMainOffset = 200;

    [Authored]
    private float _constHeight = 362;
    private float _titleOffset;
    private float _timerRealHeight;
    private float _messageHeight;

    public float Height { get; private set; }

    /// <summary>Returns whether the title has several lines.</summary>
    public bool ConfigureTitle(Label title)
    {
        // A single line may be slightly higher than the font size says.
        var height = title.PreferredHeight;
        var wraps = height > _titleSingleLineHeight + 1;
        _titleOffset = wraps ? height - _titleSingleLineHeight : 0;
        if (wraps)
            title.Box.SetSize(Axis.Vertical, height);
        return wraps;
    }

    /// <param name="offset">Additional space above the element.</param>
    public void ConfigureMainElement(Box element, float offset) => PlaceBelowTitle(element, offset);

    public void ConfigureTimer(Box? timer)
    {
        _timerRealHeight = timer is null ? 0 : _timerHeight;
        if (timer is not null)
            PlaceBelowTitle(timer, _afterMainOffset);
    }

    public void ConfigureMessage(Label message)
    {
        _messageHeight = message.PreferredHeight;
        message.Box.SetSize(Axis.Vertical, _messageHeight);
        PlaceBelowTitle(message.Box, _afterMainOffset + _timerRealHeight);
    }

    public void ConfigureTotalHeight() =>
        SetHeight(Height = _constHeight + _titleOffset + _timerRealHeight + _messageHeight);

    private void PlaceBelowTitle(Box part, float distance) =>
        part.Offset = new(0, -(_heightBeforeMainAsset + _titleOffset + distance));
}

/// <summary>Fits a popup with a title and pages. If there are several pages, it has dots below them.</summary>
[PackSafe]
public sealed class LiveOpsRewardedPopupDynamicConfigurator : LiveOpsPopupConfiguratorBase
{
    [Authored]
    private Box _titleRt = null!;

    [Authored]
    private Box _viewerRt = null!;

    [Authored]
    private float _constHeightWithPaginator = 138;

    [Authored]
    private float _constHeightWithoutPaginator = 114;

    [Authored]
    private float _offsetWithPaginator = 106;

    [Authored]
    private float _offsetWithoutPaginator = 82;

    [Authored]
    private float _heightBeforeTitle = 32;

    public void ConfigureHeight(float titleHeight, float viewerHeight, bool withPaginator)
    {
        _titleRt.SetSize(Axis.Vertical, titleHeight);
        _viewerRt.Insets = _viewerRt.Insets with
        {
            Top = _heightBeforeTitle + titleHeight,
            Bottom = withPaginator ? _offsetWithPaginator : _offsetWithoutPaginator,
        };
        SetHeight(
            (withPaginator ? _constHeightWithPaginator : _constHeightWithoutPaginator) + titleHeight + viewerHeight
        );
    }
}

/// <summary>Fits a popup with a title and several pages.</summary>
[PackSafe]
public sealed class LiveOpsTutorialPopupDynamicConfigurator : LiveOpsPopupConfiguratorBase
{
    [Authored]
    private Box _titleRt = null!;

    [Authored]
    private Box _viewerRt = null!;

    [Authored]
    private float _constHeight = 138;

    [Authored]
    private float _heightBeforeTitle = 32;

    public void ConfigureHeight(float titleHeight, float viewerHeight)
    {
        _titleRt.SetSize(Axis.Vertical, titleHeight);
        _viewerRt.Insets = _viewerRt.Insets with { Top = _heightBeforeTitle + titleHeight };
        SetHeight(_constHeight + titleHeight + viewerHeight);
    }
}
