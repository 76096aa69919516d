using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>What a way of playing adds below its results. The blocks come in one after the other, when the board has its place.</summary>
public sealed partial class WinScreenView
{
    private const float WidgetAllAnimationDelay = 0.6f;
    private const float WidgetAnimationDelay = 0.6f;
    private const float WidgetAnimationDuration = 0.3f;
    private const float SpaceBetweenWidgets = 24;

    [Authored] private Box _widgetsRoot = null!;
    private readonly List<AbstractWidgetController> _widgets = [];
    private Routine? _widgetRoutine;

    private void HostWidgets()
    {
        foreach (var widget in _widgets) widget.Node.Destroy();
        _widgets.Clear();
        foreach (var template in _settings.WidgetControllers)
        {
            var widget = template.Copy(_widgetsRoot);
            widget.Init();
            widget.Node.Active = false;
            if (widget.GetWidgetStateOnShow()) _widgets.Add(widget);
            else widget.Node.Destroy();
        }
    }

    private void ShowWidgets(bool isAnimated, Action? onDone) => _widgetRoutine = Start(ShowWidgetsAnimationCor(isAnimated && _widgets.Count > 0, onDone));

    private IEnumerator<Wait> ShowWidgetsAnimationCor(bool isAnimated, Action? onDone)
    {
        if (isAnimated) yield return Wait.Seconds(WidgetAllAnimationDelay);
        foreach (var widget in _widgets)
        {
            if (isAnimated) yield return Wait.Seconds(WidgetAnimationDelay);
            widget.Node.Active = true;
            widget.Show();
            LayOut();
            if (isAnimated) ComeIn(widget);
        }
        if (isAnimated) yield return Wait.Seconds(WidgetAnimationDuration);
        onDone?.Invoke();
    }

    private static void ComeIn(AbstractWidgetController widget)
    {
        var (content, place) = (widget.ContentParent, widget.ContentParent.Offset.Y);
        content.Offset += new Vector2(0, SpaceBetweenWidgets);
        content.OffsetYTo(place, WidgetAnimationDuration);
        widget.Group.Opacity = 0;
        widget.Group.FadeTo(1, WidgetAnimationDuration);
    }

    private void HideWidgets()
    {
        _widgetRoutine?.Stop();
        foreach (var widget in _widgets) widget.Hide();
    }
}
