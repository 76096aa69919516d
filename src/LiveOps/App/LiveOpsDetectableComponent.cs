using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>A part of an event's screen that others find by its id, wherever the pack has put it.</summary>
[PackSafe]
public sealed class LiveOpsDetectableComponent : Component
{
    public const string PlayButton = "play_button";

    private sealed class SharedState
    {
        public readonly List<LiveOpsDetectableComponent> Instances = [];
    }

    [Authored] private string _id = "";

    private static List<LiveOpsDetectableComponent> Instances => World.Current.Shared<SharedState>().Instances;

    /// <summary>Null where no such part has been shown yet.</summary>
    public static T? GetComponent<T>(string id) where T : class => Instances.Find(instance => instance._id == id)?.Node.Get<T>();

    protected override void OnCreated() => Instances.Add(this);
    protected override void OnDestroyed() => Instances.Remove(this);
}
