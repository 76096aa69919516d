using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// This part shows the features' panels below the result, one after another, once the board is in its frame.
/// </summary>
public sealed partial class WinScreenView
{
    private const float WidgetAllAnimationDelay = 0.6f;
    private const float WidgetAnimationDelay = 0.6f;
    private const float WidgetAnimationDuration = 0.3f;
    private const float SpaceBetweenWidgets = 24;

    /// <summary>Seconds for which the final position stays visible before a panel replaces it.</summary>
    private const float BoardVisibleSeconds = 2;

    [Authored]
    private Box _widgetsRoot = null!;

    [Authored]
    private Group _boardGroup = null!;
    private readonly List<AbstractWidgetController> _widgets = [];
    private AbstractWidgetController? _boardReplacement;
    private Routine? _widgetRoutine;

    /// <summary>Whether no other window covers the result.</summary>
    private bool _isInFront;

    /// <summary>Whether popups still have to appear above the result.</summary>
    public bool HasPendingPopups { get; set; }

    private void CreateWidgets()
    {
        foreach (var widget in _widgets)
            widget.Node.Destroy();
        _widgets.Clear();
        _boardReplacement = null;
        foreach (var template in _settings.WidgetControllers)
        {
            var isInstead = template.ReplacesBoardOnPhone && !ScreenUtils.IsTablet && _boardReplacement is null;
            var widget = template.Copy(isInstead ? _preview : _widgetsRoot);
            widget.Init();
            widget.Node.Active = false;
            if (!widget.GetWidgetStateOnShow())
            {
                widget.Node.Destroy();
                continue;
            }
            _widgets.Add(widget);
            if (isInstead)
                _boardReplacement = widget;
        }
    }

    private IEnumerable<AbstractWidgetController> WidgetsBelow => _widgets.Where(widget => widget != _boardReplacement);

    /// <summary>Reserves space for panels that appear later, so that nothing moves aside for them.</summary>
    private void ReserveSpaceForWidgets()
    {
        foreach (var widget in WidgetsBelow.Where(static widget => !widget.Node.Active))
        {
            widget.Group.Opacity = 0;
            widget.Node.Active = true;
            widget.Show();
        }
    }

    private void ShowWidgets(bool isAnimated, Action? onDone) =>
        _widgetRoutine = Start(ShowWidgetsAnimationCor(isAnimated, onDone));

    private IEnumerator<Wait> ShowWidgetsAnimationCor(bool isAnimated, Action? onDone)
    {
        AbstractWidgetController[] below = [.. WidgetsBelow];
        if (isAnimated && below.Length > 0)
            yield return Wait.Seconds(WidgetAllAnimationDelay);
        foreach (var widget in below)
        {
            if (isAnimated)
                yield return Wait.Seconds(WidgetAnimationDelay);
            ShowWidget(widget, isAnimated);
        }
        if (isAnimated && below.Length > 0)
            yield return Wait.Seconds(WidgetAnimationDuration);
        onDone?.Invoke();

        if (_boardReplacement is { } instead)
        {
            if (isAnimated)
            {
                yield return Wait.Seconds(BoardVisibleSeconds);
                // Otherwise a popup would hide the animation of the panel.
                yield return Wait.Until(() => _isInFront && !HasPendingPopups);
            }
            // The panel may have nothing to show any more. The board stays visible then.
            if (instead.Node.Active || instead.GetWidgetStateOnShow())
            {
                _boardGroup.FadeTo(0, isAnimated ? WidgetAnimationDuration : 0);
                ShowWidget(instead, isAnimated);
                if (isAnimated)
                    yield return Wait.Seconds(WidgetAnimationDuration);
            }
        }
        if (isAnimated)
            LaunchWidgetAnimations(0);
    }

    private void ShowWidget(AbstractWidgetController widget, bool isAnimated)
    {
        widget.Node.Active = true;
        widget.Show();
        LayOut();
        if (isAnimated)
            AnimateWidget(widget);
        else
            widget.Group.Opacity = 1;
    }

    private static void AnimateWidget(AbstractWidgetController widget)
    {
        var (content, place) = (widget.ContentParent, widget.ContentParent.Offset.Y);
        content.Offset += new Vector2(0, SpaceBetweenWidgets);
        content.OffsetYTo(place, WidgetAnimationDuration);
        widget.Group.Opacity = 0;
        widget.Group.FadeTo(1, WidgetAnimationDuration);
    }

    /// <summary>
    /// Plays the panels' own animations one after another, such as a row that moves up a leaderboard. The player can
    /// leave at any time.
    /// </summary>
    private void LaunchWidgetAnimations(int index)
    {
        if (Alive && Node.Active && index < _widgets.Count)
            _widgets[index].LaunchAnimation(() => LaunchWidgetAnimations(index + 1));
    }

    private void HideWidgets()
    {
        _widgetRoutine?.Stop();
        foreach (var widget in _widgets)
            widget.Hide();
    }
}
