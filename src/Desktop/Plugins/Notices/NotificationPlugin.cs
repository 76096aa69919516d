using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Reminders that the game plans. When it ends, it hands them to the desktop; what the desktop cannot take is shown at the
/// next start. Several that fell due meanwhile are one: the last.
/// </summary>
internal sealed class NotificationPlugin : NativePlugin
{
    private const string FileName = "notices.json";
    private const float SecondsUntilShown = 2, SecondsShown = 8;

    private readonly LocalDevice _device;
    private readonly DesktopNotices _desktop;
    private readonly List<Notice> _notices;
    private Notice? _missed;
    private int _lastId;

    public NotificationPlugin(LocalDevice device, DesktopNotices desktop)
    {
        (_device, _desktop) = (device, desktop);
        _notices = Read();
        _lastId = _notices.Select(notice => notice.Id).DefaultIfEmpty().Max();
        TakeBack();
        device.Pulse.Frame += ShowDue;
        device.Pulse.Ended += HandOver;
    }

    private string FilePath => Path.Combine(_device.Folder, FileName);
    private DateTime Now => _device.World.Clock.Utc;

    /// <summary>The first feature that has something to say is set up: the game has started, and is ready for what was missed.</summary>
    public void RegisterChannel(string id, string name, string description, int importance)
    {
        if (_missed is not { } missed) return;
        _missed = null;
        _device.World.Start(ShowInGame(missed));
    }

    public int Schedule(string channel, string title, string text, string icon, DateTime at)
    {
        var local = _device.World.Clock.Zone;
        var utc = at.Kind == DateTimeKind.Utc ? at : TimeZoneInfo.ConvertTimeToUtc(DateTime.SpecifyKind(at, DateTimeKind.Unspecified), local);
        _notices.Add(new(++_lastId, title, text, utc));
        Save();
        return _lastId;
    }

    public void Cancel(int id)
    {
        if (_notices.RemoveAll(notice => notice.Id == id) > 0) Save();
    }

    private void TakeBack()
    {
        foreach (var notice in _notices.Where(notice => notice.IsHandedOver && notice.At > Now)) _desktop.Forget(notice);
        _missed = _notices.Where(notice => !notice.IsHandedOver && notice.At <= Now).MaxBy(notice => notice.At);
        var kept = _notices.Where(notice => notice.At > Now).Select(notice => notice with { IsHandedOver = false }).ToList();
        if (kept.SequenceEqual(_notices)) return;
        _notices.Clear();
        _notices.AddRange(kept);
        Save();
    }

    /// <summary>While the game runs, nothing of this covers it.</summary>
    private void ShowDue()
    {
        for (var i = _notices.Count - 1; i >= 0; i--)
        {
            if (_notices[i].At > Now) continue;
            var due = _notices[i];
            _notices.RemoveAt(i);
            Save();
            if (!_desktop.Show(due)) _device.World.Start(ShowInGame(due));
        }
    }

    private void HandOver()
    {
        for (var i = 0; i < _notices.Count; i++) _notices[i] = _notices[i] with { IsHandedOver = _desktop.ShowLater(_notices[i]) };
        if (_notices.Count > 0) Save();
    }

    private IEnumerator<Wait> ShowInGame(Notice notice)
    {
        yield return Wait.RealSeconds(SecondsUntilShown);
        yield return Wait.Until(() => _device.Pages.Count == 0);
        var page = SystemPage.Open(_device, "notice", covers: false);
        page.Part<Label>("Safe/Page/Toast/Texts/Title").Text = notice.Title;
        page.Part<Label>("Safe/Page/Toast/Texts/Text").Text = notice.Text;
        page.OnTap("Safe/Page/Toast", page.Close);
        yield return Wait.RealSeconds(SecondsShown);
        page.Close();
    }

    private List<Notice> Read()
    {
        try { return JsonSerializer.Deserialize<List<Notice>>(_device.World.Files.Read(FilePath) ?? "[]"u8) ?? []; }
        catch (Exception problem) when (problem is JsonException or IOException or UnauthorizedAccessException)
        {
            _device.World.Log.Error(problem, FilePath);
            return [];
        }
    }

    private void Save()
    {
        try { _device.World.Files.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(_notices)); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { _device.World.Log.Error(problem, FilePath); }
    }
}
