using System.Text.Json;

namespace KivoChess.Desktop;

/// <summary>What is noted about games and errors, if the player allows it. It never leaves this computer.</summary>
internal sealed class Records
{
    private readonly LocalDevice _device;
    private readonly RecordFile _events, _crashes;

    public Records(LocalDevice device)
    {
        _device = device;
        _events = new(device.World, device.Folder, "analytics");
        _crashes = new(device.World, device.Folder, "crashes");
    }

    /// <summary>Null until the player has answered.</summary>
    public bool? Allowed
    {
        get => bool.TryParse(_device["records"], out var allowed) ? allowed : null;
        set
        {
            _device["records"] = value?.ToString();
            if (value == false) Delete();
        }
    }

    public void AddEvent(Action<Utf8JsonWriter> write) => Add(_events, write);
    public void AddCrash(Action<Utf8JsonWriter> write) => Add(_crashes, write);

    public void Delete()
    {
        _events.Delete();
        _crashes.Delete();
    }

    private void Add(RecordFile file, Action<Utf8JsonWriter> write)
    {
        if (Allowed == true) file.Add(write);
    }
}
