using Newtonsoft.Json;

namespace KivoChess.Content;

/// <summary>
/// Address, time limit and retry delays of a web service, which <see cref="ServiceList"/> reads from a file.
/// </summary>
public abstract class ServiceLink : BaseServerLink
{
    private string _link = "";

    [JsonProperty("timeOut")]
    private int _timeOut;

    [JsonProperty("requestDelays", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    private List<int> _requestDelays = [30, 60, 120, 240, 300];

    public override string GetLink() => _link;

    public void SetLink(string link) => _link = link;

    public override int GetTimeout() => _timeOut;

    public void SetTimeout(int seconds) => _timeOut = seconds;

    public override List<int>? GetRequestDelays() => _requestDelays;

    public void SetRequestDelays(params IEnumerable<int> seconds) => _requestDelays = [.. seconds];
}
