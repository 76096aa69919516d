using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// A sheet for the interface. The outermost one hangs on the camera and covers the screen, so that buttons and board
/// pieces share one world; one further in only gives its content another place in the drawing order.
/// Disabled, it hides its content and leaves the nodes active.
/// </summary>
[PackSafe]
public sealed class Canvas : Component
{
    /// <summary>
    /// The screen that the layout was made for. The canvas is this large, and longer along one axis where the real
    /// screen has another shape.
    /// </summary>
    [Authored] public Vector2 Units { get; set { field = value; UpdateSize(); } } = new(375, 667);

    /// <summary>Switched off, an outermost canvas lies in the world like any other box.</summary>
    [Authored] public bool OnCamera { get; set { field = value; UpdatePlacement(); } } = true;

    /// <summary>Null: as the canvas around it.</summary>
    [Authored]
    public DrawOrder? Order
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (On) World.Renderer.ListChanged(Node);
        }
    }

    /// <summary>The outermost canvas around this one, or itself.</summary>
    public Canvas Root => Node.Parent?.GetAbove<Canvas>()?.Root ?? this;

    protected override void OnCreated()
    {
        if (Root != this) return;
        World.Camera.Changed += UpdateSize;
        UpdatePlacement();
    }

    protected override void OnDestroyed() => World.Camera.Changed -= UpdateSize;

    private void UpdatePlacement()
    {
        if (!Created || Root != this) return;
        Box.PlaceByCamera(OnCamera ? ComputePlacement : null);
        World.Layout.RequestRun();
    }

    private void UpdateSize()
    {
        if (!Created || !OnCamera || Root != this) return;
        Box.PlaceChanged();
        World.Layout.RequestRun();
    }

    private CanvasPlacement ComputePlacement()
    {
        var camera = World.Camera;
        var ratios = camera.Pixels / Vector2.Max(Units, Vector2.One);
        var size = camera.Pixels / Math.Min(ratios.X, ratios.Y);
        var scale = camera.ViewSize.Y / size.Y;
        var middle = new Vector2(camera.Position.X, camera.Position.Y);
        return new(size, middle + (Box.Pivot - new Vector2(0.5f)) * size * scale, scale);
    }
}
