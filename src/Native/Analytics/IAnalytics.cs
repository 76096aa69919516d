using System.Text;

namespace KivoChess.Native;

/// <summary>Where events go.</summary>
public interface IAnalytics
{
    /// <summary>A parameter that comes with every event from now on.</summary>
    void SetCommonParam(string key, string value);
    void RemoveCommonParam(string key);
    void SendEvent(string eventName, string json, bool withConsentParams);
    StringBuilder CreateBuilder(string eventName);
    void CompleteBuilder(StringBuilder builder);
    void SendEvent(string eventName, IReadOnlyDictionary<string, object?>? parameters);
    void LogToFirebase(string text);
    void SetFirebaseCustomValue(string key, string value);
}
