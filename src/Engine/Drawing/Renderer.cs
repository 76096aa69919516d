using System.Numerics;
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>Draws the world, but only if something looks different from the last frame.</summary>
public sealed class Renderer : IDisposable
{
    private readonly World _world;
    private readonly DrawingTools _tools;
    private readonly DrawList _list = new();
    private readonly ScreenRegions _regions = new();
    private bool _listChanged = true;
    private bool _lookChanged = true;
    private bool _allChanged = true;

    internal Renderer(World world)
    {
        _world = world;
        _tools = new(this);
        Camera = new(this) { Pixels = world.Screen.Pixels };
        world.Screen.Resized += () => Camera.Pixels = world.Screen.Pixels;
    }

    internal Camera Camera { get; }
    internal Window? Window { get; set; }
    internal Rasters Rasters => _tools.Rasters;

    /// <summary>
    /// Whether to draw nothing except pictures that are requested. Tests use this, because nobody watches them.
    /// </summary>
    internal bool DrawsNoFrames { get; set; }

    /// <summary>
    /// Number of times that the list of all visuals was built. It should not increase while the screen stays the same.
    /// </summary>
    internal int ListBuildCount { get; private set; }

    /// <summary>
    /// Builds the list of visuals again for the next frame. Has to be called when a node or visual was added, removed
    /// or switched, or when its parent, index, order or depth has changed.
    /// </summary>
    internal void InvalidateDrawList(Node node)
    {
        _listChanged = _lookChanged = true;
        if (!_allChanged)
            _regions.MarkNodeChanged(node);
    }

    /// <summary>Draws the whole picture again, for example after another window has covered it.</summary>
    internal void RedrawAll() => _lookChanged = _allChanged = true;

    /// <summary>Requests a new frame because something visible has changed.</summary>
    internal void InvalidateLook() => _lookChanged = true;

    /// <summary>Requests a new frame because a node has changed. Does nothing if a group hides the node.</summary>
    internal void InvalidateLook(Node node)
    {
        node.LookVersion++;
        if (!_lookChanged && !Group.IsHidden(node))
            _lookChanged = true;
    }

    /// <summary>Draws a frame if something has changed. Returns whether it did.</summary>
    internal bool DrawIfChanged()
    {
        if (!_lookChanged || DrawsNoFrames || Window is not { CanBeVisible: true } window)
            return false;
        var keep = !_allChanged;
        var canvas = window.Begin(Camera.Background, keep);
        _tools.HasGpu = window.Gpu is not null;
        SKRectI? part = null;
        if (_tools.HasGpu)
            Draw(canvas, window.SizeInPixels);
        else
            part = DrawChangedRegions(canvas, window.SizeInPixels, keep);
        window.Present(keep ? part : null);
        return true;
    }

    /// <summary>
    /// Draws the whole view onto an empty surface, with this many pixels from the canvas's current origin.
    /// </summary>
    internal void Draw(SKCanvas canvas, Vector2 size)
    {
        _list.Draw(_tools, Prepare(canvas, size));
        _tools.Rasters.EndFrame();
    }

    /// <summary>
    /// Draws only the changed parts of the picture, because without a graphics card each pixel takes time.
    /// </summary>
    /// <param name="keep">Whether the canvas still shows the last picture.</param>
    /// <returns>The smallest rectangle around the changed parts.</returns>
    private SKRectI DrawChangedRegions(SKCanvas canvas, Vector2 size, bool keep)
    {
        var toSurface = Prepare(canvas, size);
        _regions.Resize(size);
        if (!keep)
            _regions.MarkAllChanged();
        else if (_tools.Rasters.Frame % 4 == 0)
            _regions.MarkOldestChanged(); // every fourth frame is enough for the 135 squares of the largest monitors
        _allChanged = false;
        _list.FindChanges(_regions, Camera.ToSurface(size));
        foreach (var part in _regions.Changed)
        {
            canvas.Save();
            canvas.ClipRect(part);
            if (keep)
                canvas.Clear(new SKColor(Camera.Background.ToArgb()));
            _list.Draw(_tools, toSurface, part: part);
            canvas.Restore();
        }
        _tools.Rasters.EndFrame();
        return _regions.EndFrame();
    }

    private Matrix3x2 Prepare(SKCanvas canvas, Vector2 size)
    {
        _lookChanged = false; // reset first, because drawing a stretched image requests another frame
        UpdateList();
        _tools.Canvas = canvas;
        var origin = canvas.TotalMatrix;
        return Camera.ToSurface(size) * Matrix3x2.CreateTranslation(origin.TransX, origin.TransY);
    }

    /// <summary>
    /// Takes a picture of a node and everything below it. If the node is a box, the picture shows the box, otherwise
    /// the whole view. By default the background is transparent.
    /// </summary>
    public Picture TakePicture(Node node, int width, int height, Color background = default)
    {
        var size = new Vector2(width, height);
        var toSurface = Camera.ToSurface(size);
        if (node is Box box && Matrix3x2.Invert(box.ToWorld, out var toBox))
        {
            var (rect, scale) = (box.Rect, size / box.Size);
            toSurface = toBox * new Matrix3x2(scale.X, 0, 0, -scale.Y, -rect.Left * scale.X, rect.Top * scale.Y);
        }
        var list = new DrawList();
        list.Build(node);
        var picture = TakePicture(list, toSurface, width, height, background);
        picture.Name = node.Name;
        return picture;
    }

    /// <summary>Takes a picture of the whole view, as the player sees it.</summary>
    public Picture TakePicture(int width, int height)
    {
        UpdateList();
        return TakePicture(_list, Camera.ToSurface(new(width, height)), width, height, Camera.Background);
    }

    private Picture TakePicture(DrawList list, in Matrix3x2 toSurface, int width, int height, Color background)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(new(background.ToArgb()));
        _tools.Canvas = surface.Canvas;
        _tools.HasGpu = false; // this surface is in memory, so there is no graphics card
        _tools.Rasters.NeverStretches = true;
        try
        {
            list.Draw(_tools, toSurface);
        }
        finally
        {
            _tools.Rasters.NeverStretches = false;
        }
        return new(surface.Snapshot());
    }

    /// <summary>Returns the visuals that a touch at a point of the world reaches, from front to back.</summary>
    internal TouchedVisuals FindTouched(Vector2 world)
    {
        UpdateList();
        return new(_list, world);
    }

    private void UpdateList()
    {
        if (!_listChanged)
            return;
        _listChanged = false;
        ListBuildCount++;
        _list.Build(_world.Root);
    }

    public void Dispose() => _tools.Dispose();

    /// <summary>Enumerates visuals with <c>foreach</c> without allocating.</summary>
    internal struct TouchedVisuals(DrawList list, Vector2 world)
    {
        private int _next = list.Count;
        public Visual Current { get; private set; } = null!;

        public readonly TouchedVisuals GetEnumerator() => this;

        public bool MoveNext()
        {
            if (list.FindNextTouched(world, ref _next) is not { } visual)
                return false;
            Current = visual;
            return true;
        }
    }
}
