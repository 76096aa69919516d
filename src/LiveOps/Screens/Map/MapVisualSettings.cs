using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// Appearance of an event's map. The colours here are for the light theme. Other themes can replace each colour with
/// the key "lo_in_map_" and the name of the field.
/// </summary>
[PackSafe]
public sealed class MapVisualSettings
{
    private const string ThemeKeyPrefix = "lo_in_map_";

    /// <summary>The ground below the first level.</summary>
    [Authored]
    private Asset<MapBottomObject> _templateBeforeStart;

    /// <summary>The first piece of a stage's path.</summary>
    [Authored]
    private Asset<MapNode> _templateStart;

    /// <summary>The pieces in the middle of a stage's path.</summary>
    [Authored]
    private Asset<MapNode> _templateMiddle;

    [Authored]
    private List<Asset<MapNode>> _templatesFinish = [];

    [Authored]
    private Asset<MapElementWithBackground> _templateAfterFinish;

    [Authored]
    private Asset<MapStageBridge> _stageBridgeTemplate;

    [Authored]
    private Asset<MapLevel> _levelTemplate;

    [Authored]
    private Asset<LiveOpsRadialProgressBar> _levelProgressBarTemplate;

    /// <summary>Pictures to the left of the path, which are used in turn.</summary>
    [Authored]
    public List<Picture> BackgroundObjectsLeft = [];

    /// <summary>Pictures to the right of the path, which are used in turn.</summary>
    [Authored]
    public List<Picture> BackgroundObjectsRight = [];

    /// <summary>A picture that appears only once, at the bottom of the map.</summary>
    [Authored]
    public Picture? BackgroundBottomObject;

    /// <summary>The picture behind a map of the type <see cref="MapType.WithBackImage"/>.</summary>
    [Authored]
    public Picture? SingleBack;

    /// <summary>Smallest distance between the path and the edges of the view.</summary>
    [Authored]
    public float PathMinIndent = 16;

    /// <summary>Largest width of the path.</summary>
    [Authored]
    public float PathMaxWidth = 324;

    /// <summary>
    /// Pictures of the medals, in the order in which they are won. The last one is also used for all further medals.
    /// </summary>
    [Authored]
    public List<Picture> MapMedals = [];

    [Authored]
    public Color GradientTop = Color.White;

    [Authored]
    public Color GradientBottom = Color.White;

    [Authored]
    public Color BottomObjectTop = Color.White;

    [Authored]
    public Color BottomObjectBottom = Color.White;

    [Authored]
    public Color PathColor = Color.White;

    [Authored]
    public Color BackColor = Color.Clear;

    [Authored]
    public Color CloudsSolidColor = Color.White;

    [Authored]
    public Color CloudsTransparentColor = Color.White;

    /// <summary>Height of an opened bridge that stays visible at the lower edge of the view.</summary>
    [Authored]
    public float BridgeVerticalOffset = 30;

    /// <summary>Distance from the top of a bridge to the start of the next stage.</summary>
    [Authored]
    public float BridgeVerticalOffset2 = 100;

    public MapBottomObject TemplateBeforeStart => _templateBeforeStart.Value;
    public MapNode TemplateStart => _templateStart.Value;
    public MapNode TemplateMiddle => _templateMiddle.Value;
    public IEnumerable<MapNode> TemplatesFinish => _templatesFinish.Select(template => template.Value);
    public MapElementWithBackground TemplateAfterFinish => _templateAfterFinish.Value;
    public MapStageBridge StageBridgeTemplate => _stageBridgeTemplate.Value;
    public MapLevel LevelTemplate => _levelTemplate.Value;

    /// <summary>Template of the ring that shows the progress in a level. Null if the levels show no progress.</summary>
    public LiveOpsRadialProgressBar? LevelProgressBarTemplate =>
        _levelProgressBarTemplate.IsSet ? _levelProgressBarTemplate.Value : null;

    /// <param name="field">Name of the field with the colour.</param>
    /// <param name="light">Value of the field, for themes without a colour of their own.</param>
    public static Color GetThemedColor(string field, Color light) =>
        ThemeManager.GetColorStatic(ThemeKeyPrefix + field, out var themed) ? themed : light;
}
