using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// Knows the player's groups in A/B tests. It is initialized by the first message with groups, even if that message
/// cannot be read. It depends on consent and configuration, so a service that waits for the groups can use those as
/// well.
/// </summary>
[Dependency(typeof(IConfigController))]
[Dependency(typeof(IKivoAppController))]
public class KivoAbController : EInitializeBase, IKivoAbController
{
    private const string Tag = "[ab]";

    private readonly Dictionary<string, string> _actualGroups = [];
    private readonly AnDataUpdaterAndroid _dataUpdater = new();
    private IJsonProvider? _jsonProvider;

    public KivoAbController() => WrapperContext.Bind<IKivoAbController>(this);

    public IJsonProvider JsonProvider
    {
        get => _jsonProvider ??= new GeneralJsonProvider();
        set => _jsonProvider = value;
    }

    public virtual string[] ActualGroups => [.. _actualGroups.Values.Where(group => !string.IsNullOrEmpty(group))];
    public virtual IReadOnlyDictionary<string, string> TestsAndGroups => _actualGroups;

    public event KivoAbGroupUpdatedDelegate? GroupUpdated;
    public event KivoAbActualGroupsDelegate? ActualGroupsUpdated;

    public virtual bool TryGetGroup<T>(out T value)
        where T : struct, Enum => NativeMessage.TryParseExact(GetGroup(typeof(T).Name), out value);

    public virtual bool TryGetGroup(string testName, out string? group)
    {
        if (!IsInitialized)
            throw new KivoInitializationException("Application needs to wait for event AllTestsStarted");
        return _actualGroups.TryGetValue(testName, out group);
    }

    public virtual string? GetGroup(string testName) => TryGetGroup(testName, out var group) ? group : null;

    public virtual T GetGroup<T>()
        where T : struct, Enum => TryGetGroup(out T value) ? value : default;

    protected override void OnInitialize() => _dataUpdater.Initialize(OnAbTestsUpdated);

    /// <summary>Updates the groups. Tests that are missing in the message keep their group.</summary>
    private void OnAbTestsUpdated(string json)
    {
        Dictionary<string, string>? groups = null;
        try
        {
            groups = JsonProvider.FromJson<Dictionary<string, string>>(json);
        }
        catch (Exception)
        {
            KivoLaneAnalytics.WrappersException(Tag, HandledExceptionReason.parse_error, "abTestsJson", json);
        }

        var changed = false;
        foreach (var (test, group) in groups ?? [])
        {
            if (_actualGroups.TryGetValue(test, out var known) && known == group)
                continue;
            _actualGroups[test] = group;
            changed = true;
            World.Current.Log.Notify(GroupUpdated, listener => listener(test, group));
        }

        var isFirst = !IsInitialized;
        if (isFirst)
            SetInitialized();
        if (isFirst || changed)
            World.Current.Log.Notify(ActualGroupsUpdated, listener => listener(ActualGroups));
    }
}

/// <summary>
/// Knows the player's groups in A/B tests. The game uses this class, which adds nothing to its base class.
/// </summary>
public sealed class TemplateAbController : KivoAbController;
