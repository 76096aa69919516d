using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>What features add to results. The blocks come in below them one after the other, when the board has its place.</summary>
public sealed partial class WinScreenView
{
    private const float WidgetAllAnimationDelay = 0.6f;
    private const float WidgetAnimationDelay = 0.6f;
    private const float WidgetAnimationDuration = 0.3f;
    private const float SpaceBetweenWidgets = 24;

    /// <summary>The final position can be looked at for this long before a block takes its place.</summary>
    private const float BoardSeconds = 2;

    [Authored] private Box _widgetsRoot = null!;
    [Authored] private Group _boardGroup = null!;
    private readonly List<AbstractWidgetController> _widgets = [];
    private AbstractWidgetController? _boardReplacement;
    private Routine? _widgetRoutine;

    /// <summary>Nothing lies over the result.</summary>
    private bool _isInFront;

    /// <summary>The player is still to be told or asked something in a window above the result.</summary>
    public bool HasPendingPopups { get; set; }

    private void CreateWidgets()
    {
        foreach (var widget in _widgets) widget.Node.Destroy();
        _widgets.Clear();
        _boardReplacement = null;
        foreach (var template in _settings.WidgetControllers)
        {
            var isInstead = template.TakesPlaceOfBoard && !ScreenUtils.IsTablet && _boardReplacement is null;
            var widget = template.Copy(isInstead ? _preview : _widgetsRoot);
            widget.Init();
            widget.Node.Active = false;
            if (!widget.GetWidgetStateOnShow())
            {
                widget.Node.Destroy();
                continue;
            }
            _widgets.Add(widget);
            if (isInstead) _boardReplacement = widget;
        }
    }

    private IEnumerable<AbstractWidgetController> WidgetsBelow => _widgets.Where(widget => widget != _boardReplacement);

    /// <summary>Blocks that are still to come have their room already, so that nothing moves aside for them.</summary>
    private void ReserveSpaceForWidgets()
    {
        foreach (var widget in WidgetsBelow.Where(static widget => !widget.Node.Active))
        {
            widget.Group.Opacity = 0;
            widget.Node.Active = true;
            widget.Show();
        }
    }

    private void ShowWidgets(bool isAnimated, Action? onDone) => _widgetRoutine = Start(ShowWidgetsAnimationCor(isAnimated, onDone));

    private IEnumerator<Wait> ShowWidgetsAnimationCor(bool isAnimated, Action? onDone)
    {
        AbstractWidgetController[] below = [.. WidgetsBelow];
        if (isAnimated && below.Length > 0) yield return Wait.Seconds(WidgetAllAnimationDelay);
        foreach (var widget in below)
        {
            if (isAnimated) yield return Wait.Seconds(WidgetAnimationDelay);
            ShowWidget(widget, isAnimated);
        }
        if (isAnimated && below.Length > 0) yield return Wait.Seconds(WidgetAnimationDuration);
        onDone?.Invoke();

        if (_boardReplacement is { } instead)
        {
            if (isAnimated)
            {
                yield return Wait.Seconds(BoardSeconds);
                yield return Wait.Until(() => _isInFront && !HasPendingPopups);      // nobody would see the block come in behind them
            }
            // What it was to tell may be over by now: then the board stays.
            if (instead.Node.Active || instead.GetWidgetStateOnShow())
            {
                _boardGroup.FadeTo(0, isAnimated ? WidgetAnimationDuration : 0);
                ShowWidget(instead, isAnimated);
                if (isAnimated) yield return Wait.Seconds(WidgetAnimationDuration);
            }
        }
        if (isAnimated) LaunchWidgetAnimations(0);
    }

    private void ShowWidget(AbstractWidgetController widget, bool isAnimated)
    {
        widget.Node.Active = true;
        widget.Show();
        LayOut();
        if (isAnimated) AnimateWidget(widget);
        else widget.Group.Opacity = 1;
    }

    private static void AnimateWidget(AbstractWidgetController widget)
    {
        var (content, place) = (widget.ContentParent, widget.ContentParent.Offset.Y);
        content.Offset += new Vector2(0, SpaceBetweenWidgets);
        content.OffsetYTo(place, WidgetAnimationDuration);
        widget.Group.Opacity = 0;
        widget.Group.FadeTo(1, WidgetAnimationDuration);
    }

    /// <summary>A block may have an entrance of its own, such as a row that climbs a table. They follow each other; the player can leave at any time.</summary>
    private void LaunchWidgetAnimations(int index)
    {
        if (Alive && Node.Active && index < _widgets.Count) _widgets[index].LaunchAnimation(() => LaunchWidgetAnimations(index + 1));
    }

    private void HideWidgets()
    {
        _widgetRoutine?.Stop();
        foreach (var widget in _widgets) widget.Hide();
    }
}
