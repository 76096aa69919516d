namespace KivoChess.Native;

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
