using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// How the map of one event looks. The colours in here are those of the light theme; an event's theme may bring another one for each,
/// under "lo_in_map_" and the field's name.
/// </summary>
[PackSafe]
public sealed class MapVisualSettings
{
    private const string ThemeKeyPrefix = "lo_in_map_";

    /// <summary>Below the first level.</summary>
    [Authored] private Asset<MapBottomObject> _templateBeforeStart;

    /// <summary>Pieces of road: the first of each stage, those in its middle, and some that can end it, by how many levels they hold.</summary>
    [Authored] private Asset<MapNode> _templateStart, _templateMiddle;
    [Authored] private List<Asset<MapNode>> _templatesFinish = [];
    [Authored] private Asset<MapElementWithBackground> _templateAfterFinish;
    [Authored] private Asset<MapStageBridge> _stageBridgeTemplate;
    [Authored] private Asset<MapLevel> _levelTemplate;
    [Authored] private Asset<LiveOpsRadialProgressBar> _levelProgressBarTemplate;

    /// <summary>Scenery beside the road, dealt out in turn.</summary>
    [Authored] public List<Picture> BackgroundObjectsLeft = [], BackgroundObjectsRight = [];

    /// <summary>Only once, at the foot of the map.</summary>
    [Authored] public Picture? BackgroundBottomObject;

    /// <summary>For a map with one picture behind it.</summary>
    [Authored] public Picture? SingleBack;

    /// <summary>The road is this wide, or narrower where it would come closer to the edges than this.</summary>
    [Authored] public float PathMinIndent = 16, PathMaxWidth = 324;

    /// <summary>In the order in which they are won; the last one stands for all further ones.</summary>
    [Authored] public List<Picture> MapMedals = [];

    [Authored] public Color GradientTop = Color.White, GradientBottom = Color.White;
    [Authored] public Color BottomObjectTop = Color.White, BottomObjectBottom = Color.White;
    [Authored] public Color PathColor = Color.White, BackColor = Color.Clear;
    [Authored] public Color CloudsSolidColor = Color.White, CloudsTransparentColor = Color.White;

    /// <summary>How far below the upper edge of the view an opened bridge comes to rest, and how far above a bridge the next stage begins.</summary>
    [Authored] public float BridgeVerticalOffset = 30, BridgeVerticalOffset2 = 100;

    public MapBottomObject TemplateBeforeStart => _templateBeforeStart.Value;
    public MapNode TemplateStart => _templateStart.Value;
    public MapNode TemplateMiddle => _templateMiddle.Value;
    public IEnumerable<MapNode> TemplatesFinish => _templatesFinish.Select(template => template.Value);
    public MapElementWithBackground TemplateAfterFinish => _templateAfterFinish.Value;
    public MapStageBridge StageBridgeTemplate => _stageBridgeTemplate.Value;
    public MapLevel LevelTemplate => _levelTemplate.Value;

    /// <summary>Null where the levels show no progress.</summary>
    public LiveOpsRadialProgressBar? LevelProgressBarTemplate => _levelProgressBarTemplate.IsSet ? _levelProgressBarTemplate.Value : null;

    /// <param name="field">The name of one of the colours.</param>
    /// <param name="light">Its value.</param>
    public static Color GetThemedColor(string field, Color light) => ThemeManager.GetColorStatic(ThemeKeyPrefix + field, out var themed) ? themed : light;
}
