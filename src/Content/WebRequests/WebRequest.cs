using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>Handle of a request, which shows its progress. Its id is needed to abort it.</summary>
public sealed class WebRequest
{
    internal WebRequest(long id, WebCall request)
    {
        Id = id;
        Call = request;
    }

    public long Id { get; }
    public string Url => Call.Url;

    /// <summary>From 0 to 1, like <see cref="UploadProgress"/>.</summary>
    public float DownloadProgress => Call.Progress;
    public float UploadProgress => Call.SendProgress;

    internal WebCall Call { get; }
}
