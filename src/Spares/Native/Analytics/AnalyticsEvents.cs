namespace KivoChess.Native;

/// <summary>Why something that the game survived went wrong. Events carry the names.</summary>
public enum GameHandledReason { no_data, invalid_value, parse_error, no_file, read_exception, write_exception, download_error }

/// <summary>A second way to report failures that the game survived. It cleans its texts first.</summary>
public static class AnalyticsEvents
{
    public static void SendCustomHandledException(
        string module, string source, string reason, string? about, string? message, string? version) =>
        KivoLaneAnalytics.Create("game_handled_exception")
            .AddParam("module", module).AddParam("source", source).AddParam("reason", reason)
            .AddParamIfNotNull("version", version)
            .AddParamIfNotNull("object", KivoLaneAnalytics.RemoveInvalidJsonFieldSymbols(about))
            .AddParamIfNotNull("message", KivoLaneAnalytics.RemoveInvalidJsonFieldSymbols(message))
            .Send();

    public static void SendGameHandledException(string source, GameHandledReason reason, string? about, string? message) =>
        SendCustomHandledException("game", source, reason.ToString(), about, message, version: null);

    public static void SendModuleHandledException(
        string module, string source, GameHandledReason reason, string? about, string? message, string? version) =>
        SendCustomHandledException(module, source, reason.ToString(), about, message, version);
}
