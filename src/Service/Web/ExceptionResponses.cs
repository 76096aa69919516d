namespace KivoChess.Service;

/// <summary>A request that cannot be answered: the client gets the status and one line that says why.</summary>
public sealed class RequestException(int status, string reason) : Exception(reason)
{
    public int Status => status;
}

internal static class ExceptionResponses
{
    /// <summary>Turns every exception of the features into an answer. Only those that are our own fault are told to the game.</summary>
    public static async Task Handle(HttpContext context, RequestDelegate next, Action<Exception> onError)
    {
        try { await next(context); }
        catch (Exception) when (context.RequestAborted.IsCancellationRequested) { }
        catch (RequestException refused) { await Respond(refused.Status, refused.Message); }
        catch (BadHttpRequestException bad) { await Respond(bad.StatusCode, bad.Message); }
        catch (Exception fault)
        {
            onError(fault);
            await Respond(StatusCodes.Status500InternalServerError, "The service made a mistake");
        }

        async Task Respond(int status, string reason)
        {
            // Half an answer can only be broken off, or the client would take it for whole.
            if (context.Response.HasStarted) context.Abort();
            else await context.RespondError(status, reason);
        }
    }
}
