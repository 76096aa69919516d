using System.Globalization;
using System.Net.Http.Json;

namespace KivoChess.Service.Tests;

/// <summary>
/// Runs the real service on a free port, with its own data folder. Its clock stands still until the test changes it.
/// </summary>
internal sealed class ServiceRun : TimeProvider, IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("kivo-service").FullName;
    private readonly List<Exception> _problems = [];
    private WebService _service;

    /// <param name="now">Date and time in UTC.</param>
    /// <param name="zone">Difference between the player's time zone and UTC, in hours.</param>
    public ServiceRun(string now = "2026-03-19 12:00", int zone = 0)
    {
        Utc = DateTime.Parse(
            now,
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal
        );
        LocalTimeZone = TimeZoneInfo.CreateCustomTimeZone("player", TimeSpan.FromHours(zone), null, null);
        _service = Open();
    }

    public DateTime Utc { get; set; }
    public override TimeZoneInfo LocalTimeZone { get; }

    public override DateTimeOffset GetUtcNow() => Utc;

    public HttpClient Client { get; private set; } = null!;
    public string Data => _data;

    /// <summary>
    /// Returns the errors so far, because they are expected. Any others make the test fail at its end.
    /// </summary>
    public IReadOnlyList<Exception> TakeProblems()
    {
        Exception[] problems = [.. _problems];
        _problems.Clear();
        return problems;
    }

    /// <summary>Restarts the service with the same data.</summary>
    public void Restart()
    {
        Close();
        _service = Open();
    }

    public async Task<T> Get<T>(string path) => (await Client.GetFromJsonAsync<T>(path))!;

    public async Task<T> Post<T>(string path, object body)
    {
        using var answer = await Client.PostAsJsonAsync(path, body);
        return (await answer.EnsureSuccessStatusCode().Content.ReadFromJsonAsync<T>())!;
    }

    public void Dispose()
    {
        Close();
        Directory.Delete(_data, recursive: true);
        Assert.Empty(_problems);
    }

    private WebService Open()
    {
        var service = new WebService(
            new()
            {
                DataFolder = _data,
                Time = this,
                OnError = _problems.Add,
            }
        );
        service.Start();
        Client = new() { BaseAddress = service.Address };
        return service;
    }

    private void Close()
    {
        Client.Dispose();
        _service.Dispose();
    }
}
