using Newtonsoft.Json;

namespace KivoChess.Content;

/// <summary>The link to the content service.</summary>
public sealed class KAMSServerLink : ServiceLink
{
    public const string ModuleNameConst = "KAMS";

    [JsonProperty("requestStartedTimeOutSeconds")] private float _requestStartedTimeOutSeconds = 5;
    [JsonProperty("requestDoesntProgressTimeOutSeconds")] private float _requestDoesntProgressTimeOutSeconds = 10;

    public override string ModuleName => ModuleNameConst;

    /// <summary>How long the first byte of a download may take.</summary>
    public float GetRequestStartedTimeOutSeconds() => _requestStartedTimeOutSeconds;
    public void SetRequestStartedTimeOutSeconds(float seconds) => _requestStartedTimeOutSeconds = seconds;

    /// <summary>How long a download may stand still.</summary>
    public float GetRequestDoesntProgressTimeOutSeconds() => _requestDoesntProgressTimeOutSeconds;
    public void SetRequestDoesntProgressTimeOutSeconds(float seconds) => _requestDoesntProgressTimeOutSeconds = seconds;
}
