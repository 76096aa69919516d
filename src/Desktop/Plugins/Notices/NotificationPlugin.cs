using System.Globalization;
using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Keeps the reminders that the game schedules for a player who is away. When the game ends, they are handed over to
/// the desktop. If the desktop cannot show them, they are deleted when they are due, because the menu shows the same
/// news.
/// </summary>
internal sealed class NotificationPlugin : NativePlugin
{
    private const string FileName = "notices.json";
    private const string LastIdKey = "notice";

    private readonly LocalDevice _device;
    private readonly DesktopNotices _desktop;
    private readonly NoticeIcons _icons;
    private readonly List<Notice> _notices = [];
    private bool _isStarted;

    public NotificationPlugin(LocalDevice device, DesktopNotices desktop)
    {
        _device = device;
        _desktop = desktop;
        _icons = new(device);
    }

    private string FilePath => Path.Combine(_device.Folder, FileName);
    private DateTime Now => _device.World.Clock.Utc;

    /// <summary>Does nothing more than start the plug-in, because desktops have no notification channels.</summary>
    public void RegisterChannel(string id, string name, string description, int importance) => StartOnce();

    public int Schedule(string channel, string title, string text, string icon, DateTime at)
    {
        var utc =
            at.Kind == DateTimeKind.Utc
                ? at
                : TimeZoneInfo.ConvertTimeToUtc(
                    DateTime.SpecifyKind(at, DateTimeKind.Unspecified),
                    _device.World.Clock.Zone
                );
        StartOnce();
        _icons.SaveFile(icon);
        var id = NewId();
        _notices.Add(new(id, title, text, utc, icon));
        Save();
        return id;
    }

    public void Cancel(int id)
    {
        StartOnce();
        if (_notices.RemoveAll(notice => notice.Id == id) > 0)
            Save();
    }

    /// <summary>
    /// Returns an id that was never used before, because the game may remember the ids of old notifications.
    /// </summary>
    private int NewId()
    {
        var id = 1 + (int.TryParse(_device[LastIdKey], CultureInfo.InvariantCulture, out var last) ? last : 0);
        _device[LastIdKey] = id.ToString(CultureInfo.InvariantCulture);
        return id;
    }

    private void StartOnce()
    {
        if (_isStarted)
            return;
        _isStarted = true;
        _notices.AddRange(Read());
        CancelHandedOver();
        _device.Events.Frame += ShowDue;
        _device.Events.Ended += HandOverToDesktop;
    }

    private void CancelHandedOver()
    {
        var handedOver = _notices.Where(notice => notice.IsHandedOver && notice.At > Now).ToList();
        if (handedOver.Count > 0)
            _device.World.RegisterTask(Task.Run(() => _desktop.Cancel(handedOver)));
        var kept = _notices
            .Where(notice => notice.At > Now)
            .Select(notice => notice with { IsHandedOver = false })
            .ToList();
        if (kept.SequenceEqual(_notices))
            return;
        _notices.Clear();
        _notices.AddRange(kept);
        Save();
    }

    /// <summary>
    /// Shows the latest notification that is due, and deletes earlier ones. There may be several if the computer was
    /// asleep. Called in each frame.
    /// </summary>
    private void ShowDue()
    {
        Notice? last = null;
        foreach (var notice in _notices)
            if (notice.At <= Now && notice.At >= (last?.At ?? default))
                last = notice;
        if (last is not null)
            Show(last);
    }

    private void Show(Notice due)
    {
        var icon = _icons.PathOf(due.Icon);
        _notices.RemoveAll(notice => notice.At <= due.At);
        Save();
        _device.World.RegisterTask(Task.Run(() => _desktop.Show(due, icon)));
    }

    /// <summary>
    /// Schedules all notifications on the desktop when the game ends. Schedules none while the computer's date is
    /// wrong, for example after an empty battery, because all of them would appear as soon as the date is corrected.
    /// </summary>
    private void HandOverToDesktop()
    {
        if (_notices.Count == 0 || !_device.World.Clock.IsSet)
            return;
        var taken = _desktop.Schedule([.. _notices.Select(notice => (notice, _icons.PathOf(notice.Icon)))]);
        for (var i = 0; i < _notices.Count; i++)
            _notices[i] = _notices[i] with { IsHandedOver = taken[i] };
        Save();
    }

    private List<Notice> Read()
    {
        try
        {
            return JsonSerializer.Deserialize(
                _device.World.Files.Read(FilePath) ?? "[]"u8,
                NoticeJson.Default.ListNotice
            ) ?? [];
        }
        catch (Exception problem) when (problem is JsonException or IOException or UnauthorizedAccessException)
        {
            _device.World.Files.SetAside(FilePath, problem.Message);
            return [];
        }
    }

    private void Save()
    {
        var notices = _notices.ToArray();
        _device.World.Files.WriteSoon(FilePath, () =>
            JsonSerializer.SerializeToUtf8Bytes([.. notices], NoticeJson.Default.ListNotice)
        );
    }
}
