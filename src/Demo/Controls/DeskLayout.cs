using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>
/// Adapts a scene to any size of the window. The controls are in a column beside the board, or in a row below the board
/// if the window is higher than wide.
/// </summary>
public sealed class DeskLayout : Component
{
    private const float ColumnWidth = 312;
    private const float Edge = 32;
    private const float Top = 24;
    private const float Gap = 18;
    private const float ControlsHeight = 330;

    [Authored]
    private Box? _board;

    [Authored]
    private Box? _controls;

    /// <summary>Box that is scaled down if the window is not as wide as the box.</summary>
    [Authored]
    private Box? _shrinking;

    /// <summary>Groups of controls. Only one is visible at a time.</summary>
    [Authored]
    private Stack[] _groups = [];

    protected override void OnCreated()
    {
        World.Screen.Resized += UpdateLayout;
        UpdateLayout();
    }

    protected override void OnDestroyed() => World.Screen.Resized -= UpdateLayout;

    private void UpdateLayout()
    {
        var units = World.Screen.Pixels / World.Screen.Scale;
        Node.Get<Canvas>()!.ReferenceSize = units;
        _shrinking?.Scale = new(MathF.Min(1, (units.X - 2 * Edge) / _shrinking.Size.X));
        if (_board is null || _controls is null)
            return;
        var isBelow = units.Y > units.X;
        _controls.Anchors = isBelow ? new(new(0, 0), new(1, 0)) : new(new(1, 0), new(1, 1));
        _controls.ExtraSize = isBelow ? new(-2 * Edge, ControlsHeight - Top) : new(ColumnWidth, -2 * Top);
        _controls.Offset = isBelow ? new(0, ControlsHeight / 2) : new(-Edge - ColumnWidth / 2, 0);
        _board.Insets = isBelow ? new(0, 0, 0, ControlsHeight) : new(0, 0, ColumnWidth + Edge + Gap, 0);
        foreach (var group in _groups)
            group.Axis = isBelow ? Axis.Right : Axis.Down;
    }
}
