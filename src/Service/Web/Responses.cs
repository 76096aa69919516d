using System.Globalization;
using System.Text;

namespace KivoChess.Service;

/// <summary>Sends responses. Each has a known length, which clients need to show the progress of a download.</summary>
internal static class Responses
{
    public static Task RespondNotFound(HttpContext context) =>
        context.RespondError(StatusCodes.Status404NotFound, "There is no such path");

    /// <summary>Sends an error status, with a line of text for developers.</summary>
    public static Task RespondError(this HttpContext context, int status, string reason)
    {
        context.Response.StatusCode = status;
        return context.Respond(Encoding.UTF8.GetBytes($"{reason}\n"), "text/plain; charset=utf-8");
    }

    public static Task RespondJson(this HttpContext context, object? value) =>
        context.Respond(Json.Write(value), "application/json; charset=utf-8");

    public static Task Respond(this HttpContext context, byte[] body, string type = "application/octet-stream")
    {
        context.Response.ContentType = type;
        context.Response.ContentLength = body.Length;
        return HttpMethods.IsHead(context.Request.Method)
            ? Task.CompletedTask
            : context.Response.Body.WriteAsync(body, context.RequestAborted).AsTask();
    }

    /// <summary>Tells the client that its copy is still current.</summary>
    public static Task RespondNotModified(this HttpContext context)
    {
        context.Response.StatusCode = StatusCodes.Status304NotModified;
        return Task.CompletedTask;
    }

    /// <summary>Returns a header of the request, or "" if it is missing.</summary>
    public static string GetHeader(this HttpContext context, string name) => context.Request.Headers[name].ToString();

    /// <summary>
    /// Returns the address at which the client reaches the service. Through a tunnel the port is a different one.
    /// </summary>
    public static string GetServiceAddress(this HttpContext context) =>
        string.Create(CultureInfo.InvariantCulture, $"{context.Request.Scheme}://{context.Request.Host}/");
}
