using Newtonsoft.Json;

namespace KivoChess.Content;

/// <summary>Address and time limits of the content service.</summary>
public sealed class KAMSServerLink : ServiceLink
{
    public const string ModuleNameConst = "KAMS";

    [JsonProperty("requestStartedTimeOutSeconds")]
    private float _requestStartedTimeOutSeconds = 5;

    [JsonProperty("requestDoesntProgressTimeOutSeconds")]
    private float _requestDoesntProgressTimeOutSeconds = 10;

    public override string ModuleName => ModuleNameConst;

    /// <summary>Returns the time limit for the first byte of a download.</summary>
    public float GetRequestStartedTimeOutSeconds() => _requestStartedTimeOutSeconds;

    public void SetRequestStartedTimeOutSeconds(float seconds) => _requestStartedTimeOutSeconds = seconds;

    /// <summary>Returns the time limit for a pause during a download.</summary>
    public float GetRequestDoesntProgressTimeOutSeconds() => _requestDoesntProgressTimeOutSeconds;

    public void SetRequestDoesntProgressTimeOutSeconds(float seconds) => _requestDoesntProgressTimeOutSeconds = seconds;
}
