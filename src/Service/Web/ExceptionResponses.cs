namespace KivoChess.Service;

/// <summary>Thrown if a request cannot be answered. The client gets the status and the reason.</summary>
public sealed class RequestException(int status, string reason) : Exception(reason)
{
    public int Status => status;
}

internal static class ExceptionResponses
{
    /// <summary>Turns exceptions into responses. Only errors of the service itself are reported to the game.</summary>
    public static async Task Handle(HttpContext context, RequestDelegate next, Action<Exception> onError)
    {
        try
        {
            await next(context);
        }
        catch (Exception) when (context.RequestAborted.IsCancellationRequested) { }
        catch (RequestException refused)
        {
            await Respond(refused.Status, refused.Message);
        }
        catch (BadHttpRequestException bad)
        {
            await Respond(bad.StatusCode, bad.Message);
        }
        catch (Exception fault)
        {
            onError(fault);
            await Respond(StatusCodes.Status500InternalServerError, "The service has failed. The log has the reason.");
        }

        async Task Respond(int status, string reason)
        {
            // A response that has already started can only be aborted, otherwise the client would take it for complete.
            if (context.Response.HasStarted)
                context.Abort();
            else
                await context.RespondError(status, reason);
        }
    }
}
