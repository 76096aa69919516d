using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Random ids for this installation, created when they are first needed. The advertising id is empty, as on a phone on
/// which it is switched off.
/// </summary>
internal sealed class IdentificationPlugin(LocalDevice device) : NativePlugin
{
    public string GetEuid() => Id("euid");

    public void SetEuid(string id) => device["euid"] = id;

    public string GetKivoAppId() => Id("app");

    public string GetInstallationId() => Id("installation");

    public static string GetAdvertisingId() => Guid.Empty.ToString();

    private string Id(string name) => device[name] ??= Guid.NewGuid().ToString();
}
