/*
 * Relays the engine's focus hook to a C# event through a single component, which the first use of
 * Instance creates on its own node and stores in the shared state of the current World.
 */
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>Tells objects outside the scene when the game gains or loses the focus.</summary>
public sealed class AppFocusEvents : Component, IAppHook
{
    private sealed class SharedState
    {
        public AppFocusEvents? Instance;
    }

    public static AppFocusEvents Instance => World.Current.Shared<SharedState>().Instance ??= Create();

    public event Action<bool>? FocusChanged;

    public void OnFocus(bool focused) => World.Log.Notify(FocusChanged, listener => listener(focused));

    public void OnQuit() { }

    private static AppFocusEvents Create()
    {
        var node = new Node(nameof(AppFocusEvents));
        // Keeps the node when scenes change; otherwise the stored instance would outlive its node.
        node.KeepAcrossScenes();
        return node.Add<AppFocusEvents>();
    }
}
