using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>All elements of a map, each list from bottom to top.</summary>
public sealed record BuiltMap(
    List<MapLevel> Levels,
    List<MapNode> Nodes,
    List<MapStageBridge> Bridges,
    List<MapElementWithBackground> Objects
);

/// <summary>
/// Builds a map from bottom to top: the ground, a path for each stage with a bridge after it, and the goal above the
/// last stage.
/// </summary>
[PackSafe]
public sealed class LiveOpsMapBuilder : Component
{
    /// <summary>Half the width of the widest screen, in units.</summary>
    private static readonly float _maxHalfWidth = 1.5f * ScreenUtils.TabletReferenceResolution.Y;

    private bool _isTablet;
    private bool _isLandscape;
    private float _width;
    private float _offset;
    private BuiltMap _map = null!;
    private Action<int, Box>? _onClickCallback;
    private MapBuildSettings _buildSettings = null!;
    private MapVisualSettings _visualSettings = null!;
    private Box _holder = null!;
    private MapBackgroundController _background = null!;
    private MapNode? _finish;
    private int _placedBottomCount;
    private int _placedLeftCount;
    private int _placedRightCount;

    /// <param name="scrollRect">The view in which the map scrolls.</param>
    /// <param name="onClickCallback">Called with the index and button of a tapped level.</param>
    /// <exception cref="ArgumentException">There are no levels.</exception>
    public BuiltMap Build(
        MapBuildSettings buildSettings,
        MapVisualSettings visualSettings,
        MapBackgroundController backgroundController,
        Box holder,
        ScrollArea scrollRect,
        bool isTablet,
        bool isLandscape,
        Action<int, Box>? onClickCallback
    )
    {
        if (buildSettings.LevelsByStage.Sum() <= 0)
            throw new ArgumentException("LevelsByStage<=0");
        _buildSettings = buildSettings;
        _visualSettings = visualSettings;
        _background = backgroundController;
        _holder = holder;
        _isTablet = isTablet;
        _isLandscape = isLandscape;
        _onClickCallback = onClickCallback;
        _offset = 0;
        _finish = null;
        _placedBottomCount = 0;
        _placedLeftCount = 0;
        _placedRightCount = 0;
        _map = new([], [], [], []);

        var look = visualSettings;
        backgroundController.Setup(
            buildSettings.MapType,
            GetThemedColor(nameof(look.GradientTop), look.GradientTop),
            GetThemedColor(nameof(look.GradientBottom), look.GradientBottom),
            look.SingleBack,
            GetThemedColor(nameof(look.BackColor), look.BackColor)
        );
        _width = MathF.Min(look.PathMaxWidth, holder.Size.X - 2 * look.PathMinIndent);

        var stages = buildSettings.LevelsByStage.Count;
        for (int stage = 0, first = 0; stage < stages; first += buildSettings.LevelsByStage[stage], stage++)
        {
            if (stage == 0)
                AddElement(look.TemplateBeforeStart);
            AddStage(first, buildSettings.LevelsByStage[stage]);
            if (stage == stages - 1)
                AddElement(look.TemplateAfterFinish);
            else
                AddBridge(stage, stages);
        }
        holder.SetSize(Axis.Vertical, _offset);
        foreach (var bridge in _map.Bridges)
            bridge.ApplyScrollRectValues(scrollRect.Box.Size, _offset);
        Recolor(_map, buildSettings, look);
        return _map;
    }

    /// <summary>Applies the colours of the current theme.</summary>
    public static void Recolor(BuiltMap map, MapBuildSettings buildSettings, MapVisualSettings look)
    {
        foreach (var node in map.Nodes)
            node.SetPathColor(GetThemedColor(nameof(look.PathColor), look.PathColor));
        foreach (var bridge in map.Bridges)
            bridge.SetColors(
                GetThemedColor(nameof(look.CloudsTransparentColor), look.CloudsTransparentColor),
                GetThemedColor(nameof(look.CloudsSolidColor), look.CloudsSolidColor)
            );
        foreach (var ground in map.Objects.OfType<MapBottomObject>())
            ground.Setup(
                buildSettings.MapType == MapType.WithBackObjects,
                GetThemedColor(nameof(look.BottomObjectTop), look.BottomObjectTop),
                GetThemedColor(nameof(look.BottomObjectBottom), look.BottomObjectBottom)
            );
    }

    /// <summary>Creates a ring that shows the progress in a level. Returns null if the event has none.</summary>
    public LiveOpsRadialProgressBar? CreateProgressBar(MapLevel level)
    {
        var bar = _visualSettings.LevelProgressBarTemplate?.Copy(level.GetProgressBarParent);
        bar?.Setup();
        return bar;
    }

    private static Color GetThemedColor(string field, Color light) => MapVisualSettings.GetThemedColor(field, light);

    private void AddBridge(int stage, int stages)
    {
        var bridge = AddElement(_visualSettings.StageBridgeTemplate);
        bridge.Setup(
            stage,
            LiveOpsLocalization.FormatMapStageLocker(stage + 2, stages),
            isUnlocked: false,
            _isTablet,
            _isLandscape,
            _visualSettings.CloudsTransparentColor,
            _visualSettings.CloudsSolidColor
        );
        _map.Bridges.Add(bridge);
    }

    private void AddStage(int first, int count)
    {
        ChooseFinishNode(count);
        var (index, end) = (first, first + count);
        while (index < end)
        {
            var type =
                index == first ? MapNodeType.Start
                : end - index > _finish!.LevelsCapacity + 1 ? MapNodeType.Middle
                : MapNodeType.Finish;
            var node = CreateElement(
                type switch
                {
                    MapNodeType.Start => _visualSettings.TemplateStart,
                    MapNodeType.Middle => _visualSettings.TemplateMiddle,
                    _ => _finish!,
                }
            );
            var left = end - index;
            if (left < node.LevelsCapacity)
                node.DecreaseCapacity(left);
            else if (type == MapNodeType.Start && left == node.LevelsCapacity)
                node.DecreaseCapacity(left - 1); // leaves one level for the piece that ends the stage
            if (node.LevelsCapacity == 0)
                throw new ArgumentException("A piece of the map's path has no place for a level");
            PlaceElement(node);
            AddScenery(node);
            for (var slot = 0; slot < node.LevelsCapacity; slot++, index++)
                AddLevel(node, slot, index);
            _map.Nodes.Add(node);
        }
    }

    /// <summary>
    /// Chooses the piece that ends a stage: the smallest one with room for the levels that are left after the other
    /// pieces.
    /// </summary>
    private void ChooseFinishNode(int count)
    {
        var finishes = _visualSettings.TemplatesFinish.OrderBy(template => template.LevelsCapacity).ToArray();
        var (start, middle) = (
            _visualSettings.TemplateStart.LevelsCapacity,
            _visualSettings.TemplateMiddle.LevelsCapacity
        );
        if (count <= start)
        {
            _finish = finishes[0];
            return;
        }
        var rest = middle == 0 ? count - start : (count - start) % middle;
        if (rest == 0)
            rest = middle;
        _finish = Array.Find(finishes, template => template.LevelsCapacity >= rest) ?? _finish ?? finishes[^1];
    }

    private void AddLevel(MapNode node, int slot, int index)
    {
        var level = node.CreateLevelObject(_visualSettings.LevelTemplate, slot);
        level.Setup(
            node,
            index,
            index == 0 ? MapLevelStateType.Current : MapLevelStateType.Locked,
            MedalOf(index + 1),
            _onClickCallback
        );
        _map.Levels.Add(level);
    }

    private Picture? MedalOf(int level)
    {
        var place = _buildSettings.MedalsByIncreasing.IndexOf(level);
        return place < 0
            ? null
            : _visualSettings.MapMedals.ElementAtOrDefault(place) ?? _visualSettings.MapMedals.LastOrDefault();
    }

    private void AddScenery(MapNode node)
    {
        if (_buildSettings.MapType != MapType.WithBackObjects)
            return;
        for (var i = 0; i < node.BackgroundCapacity; i++)
        {
            var place = node.GetBackgroundObject(i)!;
            var picture = place.Positioning switch
            {
                MapNodeBackgroundObject.PositionType.Left => Next(
                    _visualSettings.BackgroundObjectsLeft,
                    ref _placedLeftCount
                ),
                MapNodeBackgroundObject.PositionType.Right => Next(
                    _visualSettings.BackgroundObjectsRight,
                    ref _placedRightCount
                ),
                _ => _placedBottomCount++ == 0 ? _visualSettings.BackgroundBottomObject : null,
            };
            place.Setup(
                picture,
                _isLandscape ? KivoScreenOrientation.Landscape : KivoScreenOrientation.Portrait,
                !_isTablet
            );
        }

        static Picture? Next(List<Picture> pictures, ref int count) =>
            pictures.Count == 0 ? null : pictures[count++ % pictures.Count];
    }

    private T AddElement<T>(T template)
        where T : MapElementWithBackground
    {
        var element = CreateElement(template);
        PlaceElement(element);
        return element;
    }

    private T CreateElement<T>(T template)
        where T : MapElementWithBackground
    {
        var element = template.Copy(_holder);
        element.Node.Active = true;
        return element;
    }

    /// <summary>
    /// Places an element above the previous ones, but draws it behind them, because it is further away. The holder's
    /// first child is not a part of the map.
    /// </summary>
    private void PlaceElement(MapElementWithBackground element)
    {
        var box = element.SelfRectTransform;
        box.Index = 1;
        box.Pivot = new(0.5f, 0);
        box.Anchors = new(Vector2.Zero, new(1, 0));
        box.ExtraSize = new(0, element.MapElementHeight);
        box.Offset = new(0, _offset);
        _offset += element.MapElementHeight;
        if (_isTablet)
            ContinueSideways(element);
        _background.AddBackgroundElement(element);
        element.ScalableContentRectTransform?.SetSize(Axis.Horizontal, _width);
        _map.Objects.Add(element);
    }

    /// <summary>
    /// Repeats the pictures of an element that are as wide as a tablet on both sides, because a window can be wider.
    /// </summary>
    private static void ContinueSideways(MapElementWithBackground element)
    {
        var widePictures = element
            .Node.AllBelow<Image>()
            .Where(static image => image.Box.ExtraSize.X >= ScreenUtils.TabletReferenceResolution.Y);
        foreach (var picture in widePictures)
        {
            var copies = picture.Node.Add<SideCopies>();
            copies.Reach = _maxHalfWidth;
            // Beside a bridge, only the outer thirds of the river are repeated, because the bridge itself is in the
            // middle of the picture.
            copies.Part = element is MapStageBridge ? 1 / 3f : 1;
        }
    }
}
