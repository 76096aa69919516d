using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// Marks a part of an event's screen with an id, so that it can be found wherever the pack has placed it.
/// </summary>
[PackSafe]
public sealed class LiveOpsDetectableComponent : Component
{
    public const string PlayButton = "play_button";

    private sealed class SharedState
    {
        public readonly List<LiveOpsDetectableComponent> Instances = [];
    }

    [Authored]
    private string _id = "";

    private static List<LiveOpsDetectableComponent> Instances => World.Current.Shared<SharedState>().Instances;

    /// <summary>Returns a component of this part, or null if the part has not been created yet.</summary>
    public static T? GetComponent<T>(string id)
        where T : class => Instances.Find(instance => instance._id == id)?.Node.Get<T>();

    protected override void OnCreated() => Instances.Add(this);

    protected override void OnDestroyed() => Instances.Remove(this);
}
