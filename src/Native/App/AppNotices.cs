/*
 * Passes focus changes on to subscribers of a C# event; the component behind it is created when
 * Instance is first read, then reused from the current World's shared state.
 */
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>Tells plain objects when the game gains or loses the focus.</summary>
public sealed class AppNotices : Component, IAppHook
{
    private sealed class Run
    {
        public AppNotices? Host;
    }

    public static AppNotices Instance => World.Current.Shared<Run>().Host ??= Make();

    public event Action<bool>? FocusChanged;

    public void OnFocus(bool focused) => World.Log.Notify(FocusChanged, listener => listener(focused));
    public void OnQuit() { }

    private static AppNotices Make()
    {
        var node = new Node(nameof(AppNotices));
        // The node has to survive a scene change, because Host keeps pointing to it.
        node.KeepAcrossScenes();
        return node.Add<AppNotices>();
    }
}
