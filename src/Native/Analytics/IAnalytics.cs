/*
 * Defines how events leave the game: CreateBuilder opens the JSON text, parameters are appended,
 * CompleteBuilder closes it, and SendEvent takes the resulting string.
 */
using System.Text;

namespace KivoChess.Native;

public interface IAnalytics
{
    /// <summary>Sets a parameter that is added to all later events.</summary>
    void SetCommonParam(string key, string value);
    void RemoveCommonParam(string key);
    void SendEvent(string eventName, string json, bool withConsentParams);
    StringBuilder CreateBuilder(string eventName);
    /// <summary>
    /// Call it once, after the last parameter.
    /// </summary>
    void CompleteBuilder(StringBuilder builder);
    void SendEvent(string eventName, IReadOnlyDictionary<string, object?>? parameters);
    void LogToFirebase(string text);
    void SetFirebaseCustomValue(string key, string value);
}
