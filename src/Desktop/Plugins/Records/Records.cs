using System.Text.Json;

namespace KivoChess.Desktop;

/// <summary>What is noted about games and errors, if the player allows it. It never leaves this computer.</summary>
internal sealed class Records
{
    private const string ConsentKey = "keep_records";

    private readonly EditableFile _consent;
    private readonly RecordFile _events, _crashes;

    public Records(LocalDevice device)
    {
        _events = new(device.World, device.Folder, "analytics");
        _crashes = new(device.World, device.Folder, "crashes");
        _consent = device.Open("consent");
        _consent.Changed += OnConsentFileChanged;
    }

    /// <summary>In the game or in the file.</summary>
    public event Action? ConsentChanged;

    /// <summary>Null until the player has answered.</summary>
    public bool? IsAllowed => _consent.Has(ConsentKey) ? _consent.Flag(ConsentKey) : null;

    public void Allow(bool allowed) => _consent.Set(ConsentKey, allowed);

    public void AddEvent(Action<Utf8JsonWriter> write) => Add(_events, write);
    public void AddCrash(Action<Utf8JsonWriter> write) => Add(_crashes, write);

    public void Delete()
    {
        _events.Delete();
        _crashes.Delete();
    }

    private void Add(RecordFile file, Action<Utf8JsonWriter> write)
    {
        if (IsAllowed == true) file.Add(write);
    }

    private void OnConsentFileChanged()
    {
        if (IsAllowed is not { } allowed) return;
        if (!allowed) Delete();
        ConsentChanged?.Invoke();
    }
}
