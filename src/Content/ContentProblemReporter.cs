using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Content;

/// <summary>
/// Reasons why remote content is not available. Analytics use these names, so their spelling must not change.
/// </summary>
public enum GameHandledException
{
    no_data = 0,
    invalid_value = 1,
    parse_error = 2,
    serialize_error = 3,
    no_file = 4,
    read_exception = 5,
    write_exception = 6,
    download_error = 7,
    delete_exeption = 8,
}

/// <summary>Reports problems of a module to the log and to analytics.</summary>
public sealed class ContentProblemReporter(string module, string version)
{
    /// <summary>Can be called from any thread.</summary>
    public void Send(GameHandledException reason, string about, string message)
    {
        World.CurrentOrNull?.Log.WarnOnce($"{module} {reason} {about}", $"{module}: {reason}, {about}: {message}");
        MainThreadDispatcher.EnqueueStatic(() =>
            KivoLaneAnalytics
                .Create("game_handled_exception")
                .AddParam("module", module)
                .AddParam("version", version)
                .AddParam("source", module)
                .AddParam("reason", reason)
                .AddParam("object", about)
                .AddParam("message", message)
                .Send()
        );
    }
}
