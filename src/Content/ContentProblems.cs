using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Content;

/// <summary>Why remote content could not be had. The analytics know these names, and their spelling.</summary>
public enum GameHandledException
{
    no_data = 0, invalid_value = 1, parse_error = 2, serialize_error = 3, no_file = 4, read_exception = 5, write_exception = 6, download_error = 7, delete_exeption = 8,
}

/// <summary>Tells the log and the analytics what went wrong in a module, and was survived.</summary>
public sealed class ContentProblems(string module, string version)
{
    /// <summary>Callable from any thread.</summary>
    public void Send(GameHandledException reason, string about, string message)
    {
        World.CurrentOrNull?.Log.WarnOnce($"{module} {reason} {about}", $"{module}: {reason}, {about}: {message}");
        MainThreadDispatcher.EnqueueStatic(() => KivoLaneAnalytics.Create("game_handled_exception")
            .AddParam("module", module).AddParam("version", version).AddParam("source", module).AddParam("reason", reason)
            .AddParam("object", about).AddParam("message", message).Send());
    }
}
