namespace KivoChess.Service;

/// <summary>A request that cannot be answered: the client gets the status and one line that says why.</summary>
public sealed class Refusal(int status, string reason) : Exception(reason)
{
    public int Status => status;
}

internal static class Faults
{
    /// <summary>Turns every exception of the features into an answer. Only those that are our own fault are told to the game.</summary>
    public static async Task Answer(HttpContext context, RequestDelegate next, Action<Exception> problem)
    {
        try { await next(context); }
        catch (Exception) when (context.RequestAborted.IsCancellationRequested) { }
        catch (Refusal refusal) { await Say(refusal.Status, refusal.Message); }
        catch (BadHttpRequestException bad) { await Say(bad.StatusCode, bad.Message); }
        catch (Exception fault)
        {
            problem(fault);
            await Say(StatusCodes.Status500InternalServerError, "The service made a mistake");
        }

        async Task Say(int status, string reason)
        {
            // Half an answer can only be broken off, or the client would take it for whole.
            if (context.Response.HasStarted) context.Abort();
            else await context.Refuse(status, reason);
        }
    }
}
