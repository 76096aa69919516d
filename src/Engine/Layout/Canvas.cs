using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Contains a part of the interface. The outermost canvas follows the camera and covers the screen. A canvas inside
/// another one only gives its content another position in the drawing order. If a canvas is disabled, its content is
/// hidden but stays active.
/// </summary>
[PackSafe]
public sealed class Canvas : Component
{
    /// <summary>
    /// Size of the screen that the layout was made for. If the real screen has other proportions, the canvas is longer
    /// along one axis.
    /// </summary>
    [Authored]
    public Vector2 ReferenceSize
    {
        get;
        set
        {
            field = value;
            UpdateSize();
        }
    } = new(375, 667);

    /// <summary>
    /// Whether an outermost canvas follows the camera. Otherwise it is placed in the world like any other box.
    /// </summary>
    [Authored]
    public bool FollowsCamera
    {
        get;
        set
        {
            field = value;
            UpdatePlacement();
        }
    } = true;

    /// <summary>Drawing order of the content, or null for that of the surrounding canvas.</summary>
    [Authored]
    public DrawOrder? Order
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (On)
                World.Renderer.InvalidateDrawList(Node);
        }
    }

    /// <summary>Outermost canvas around this one, or this canvas itself.</summary>
    public Canvas Root => Node.Parent?.GetAbove<Canvas>()?.Root ?? this;

    protected override void OnCreated()
    {
        if (Root != this)
            return;
        World.Camera.Changed += UpdateSize;
        UpdatePlacement();
    }

    protected override void OnDestroyed() => World.Camera.Changed -= UpdateSize;

    private void UpdatePlacement()
    {
        if (!Created || Root != this)
            return;
        Box.PlaceByCamera(FollowsCamera ? ComputePlacement : null);
        World.Layout.RequestRun();
    }

    private void UpdateSize()
    {
        if (!Created || !FollowsCamera || Root != this)
            return;
        Box.PlaceChanged();
        World.Layout.RequestRun();
    }

    private CanvasPlacement ComputePlacement()
    {
        var camera = World.Camera;
        var ratios = camera.Pixels / Vector2.Max(ReferenceSize, Vector2.One);
        var size = camera.Pixels / Math.Min(ratios.X, ratios.Y);
        var scale = camera.ViewSize.Y / size.Y;
        var middle = new Vector2(camera.Position.X, camera.Position.Y);
        return new(size, middle + (Box.Pivot - new Vector2(0.5f)) * size * scale, scale);
    }
}
