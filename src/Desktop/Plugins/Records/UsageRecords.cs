using System.Text.Json;

namespace KivoChess.Desktop;

/// <summary>
/// Records of analytics events and errors, if the player allows them. They never leave this computer.
/// </summary>
internal sealed class UsageRecords
{
    private const string ConsentKey = "keep_records";

    private readonly SettingsFile _consent;
    private readonly JsonLinesFile _events;
    private readonly JsonLinesFile _crashes;

    public UsageRecords(LocalDevice device)
    {
        _events = new(device.World, device.Folder, "analytics");
        _crashes = new(device.World, device.Folder, "crashes");
        _consent = device.Open("consent");
        _consent.Changed += OnConsentFileChanged;
    }

    /// <summary>Raised when the player has changed his answer, in the game or in the file.</summary>
    public event Action? ConsentChanged;

    /// <summary>Whether the player allows records, or null if he has not answered yet.</summary>
    public bool? IsAllowed => _consent.Has(ConsentKey) ? _consent.Flag(ConsentKey) : null;

    public void Allow(bool allowed) => _consent.Set(ConsentKey, allowed);

    public void AddEvent(Action<Utf8JsonWriter> write) => Add(_events, write);

    public void AddCrash(Action<Utf8JsonWriter> write) => Add(_crashes, write);

    public void Delete()
    {
        _events.Delete();
        _crashes.Delete();
    }

    private void Add(JsonLinesFile file, Action<Utf8JsonWriter> write)
    {
        if (IsAllowed == true)
            file.Add(write);
    }

    private void OnConsentFileChanged()
    {
        if (IsAllowed is not { } allowed)
            return;
        if (!allowed)
            Delete();
        ConsentChanged?.Invoke();
    }
}
