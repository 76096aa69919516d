using System.Globalization;
using System.Text;

namespace KivoChess.Service;

/// <summary>The forms that answers have. All come with their length, which clients need to show their progress.</summary>
internal static class Responses
{
    public static Task RespondNotFound(HttpContext context) => context.RespondError(StatusCodes.Status404NotFound, "There is nothing here");

    /// <summary>A status with one line for whoever looks at it.</summary>
    public static Task RespondError(this HttpContext context, int status, string reason)
    {
        context.Response.StatusCode = status;
        return context.Respond(Encoding.UTF8.GetBytes($"{reason}\n"), "text/plain; charset=utf-8");
    }

    public static Task RespondJson(this HttpContext context, object? value) => context.Respond(Json.Write(value), "application/json; charset=utf-8");

    public static Task Respond(this HttpContext context, byte[] body, string type = "application/octet-stream")
    {
        context.Response.ContentType = type;
        context.Response.ContentLength = body.Length;
        return HttpMethods.IsHead(context.Request.Method) ? Task.CompletedTask : context.Response.Body.WriteAsync(body, context.RequestAborted).AsTask();
    }

    /// <summary>The client has what it asks for already.</summary>
    public static Task RespondNotModified(this HttpContext context)
    {
        context.Response.StatusCode = StatusCodes.Status304NotModified;
        return Task.CompletedTask;
    }

    /// <summary>A request's header as text, or "".</summary>
    public static string GetHeader(this HttpContext context, string name) => context.Request.Headers[name].ToString();

    /// <summary>As the client reaches us: through a tunnel that is another port.</summary>
    public static string GetServiceAddress(this HttpContext context) => string.Create(CultureInfo.InvariantCulture, $"{context.Request.Scheme}://{context.Request.Host}/");
}
