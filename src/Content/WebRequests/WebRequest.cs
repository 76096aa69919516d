using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>What a caller keeps of a request that was sent: its number, to abort it by, and how far it is.</summary>
public sealed class WebRequest
{
    internal WebRequest(long id, WebCall request) => (Id, Call) = (id, request);

    public long Id { get; }
    public string Url => Call.Url;

    /// <summary>From 0 to 1, like <see cref="UploadProgress"/>.</summary>
    public float DownloadProgress => Call.Progress;
    public float UploadProgress => Call.SendProgress;

    internal WebCall Call { get; }
}
