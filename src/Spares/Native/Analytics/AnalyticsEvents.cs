namespace KivoChess.Native;

/// <summary>Reason for an error that did not stop the game. These names are sent in events.</summary>
public enum GameHandledReason
{
    no_data,
    invalid_value,
    parse_error,
    no_file,
    read_exception,
    write_exception,
    download_error,
}

/// <summary>
/// Reports errors that did not stop the game. Unlike <see cref="KivoLaneAnalytics"/>, it first removes special
/// characters from the texts.
/// </summary>
public static class AnalyticsEvents
{
    public static void SendCustomHandledException(
        string module,
        string source,
        string reason,
        string? about,
        string? message,
        string? version
    ) =>
        KivoLaneAnalytics
            .Create("game_handled_exception")
            .AddParam("module", module)
            .AddParam("source", source)
            .AddParam("reason", reason)
            .AddParamIfNotNull("version", version)
            .AddParamIfNotNull("object", KivoLaneAnalytics.RemoveInvalidJsonFieldSymbols(about))
            .AddParamIfNotNull("message", KivoLaneAnalytics.RemoveInvalidJsonFieldSymbols(message))
            .Send();

    public static void SendGameHandledException(
        string source,
        GameHandledReason reason,
        string? about,
        string? message
    ) => SendCustomHandledException("game", source, reason.ToString(), about, message, version: null);

    public static void SendModuleHandledException(
        string module,
        string source,
        GameHandledReason reason,
        string? about,
        string? message,
        string? version
    ) => SendCustomHandledException(module, source, reason.ToString(), about, message, version);
}
