using System.Globalization;
using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Reminders that the game plans. When it ends, it hands them to the desktop; what the desktop cannot take is shown at the
/// next start. Several that fell due meanwhile are one: the last.
/// </summary>
internal sealed class NotificationPlugin : NativePlugin
{
    private const string FileName = "notices.json", LastId = "notice";
    private const float SecondsUntilShown = 2, SecondsShown = 8;

    private readonly LocalDevice _device;
    private readonly DesktopNotices _desktop;
    private readonly NoticeIcons _icons;
    private readonly List<Notice> _notices = [];
    private Notice? _missed;
    private bool _isRead;

    public NotificationPlugin(LocalDevice device, DesktopNotices desktop) => (_device, _desktop, _icons) = (device, desktop, new(device));

    private string FilePath => Path.Combine(_device.Folder, FileName);
    private DateTime Now => _device.World.Clock.Utc;

    /// <summary>A feature that has something to say is set up: the game has started, and is ready for what was missed.</summary>
    public void RegisterChannel(string id, string name, string description, int importance)
    {
        Begin();
        if (_missed is not { } missed) return;
        _missed = null;
        _device.World.Start(ShowInGame(missed));
    }

    public int Schedule(string channel, string title, string text, string icon, DateTime at)
    {
        var utc = at.Kind == DateTimeKind.Utc ? at
            : TimeZoneInfo.ConvertTimeToUtc(DateTime.SpecifyKind(at, DateTimeKind.Unspecified), _device.World.Clock.Zone);
        Begin();
        _icons.Keep(icon);
        var id = NewId();
        _notices.Add(new(id, title, text, utc, icon));
        Save();
        return id;
    }

    public void Cancel(int id)
    {
        Begin();
        if (_notices.RemoveAll(notice => notice.Id == id) > 0) Save();
    }

    /// <summary>Never used twice: features remember theirs for longer than the notices are here.</summary>
    private int NewId()
    {
        var id = 1 + (int.TryParse(_device[LastId], CultureInfo.InvariantCulture, out var last) ? last : 0);
        _device[LastId] = id.ToString(CultureInfo.InvariantCulture);
        return id;
    }

    private void Begin()
    {
        if (_isRead) return;
        _isRead = true;
        _notices.AddRange(Read());
        TakeBack();
        _device.Pulse.Frame += ShowDue;
        _device.Pulse.Ended += HandOver;
    }

    private void TakeBack()
    {
        var handedOver = _notices.Where(notice => notice.IsHandedOver && notice.At > Now).ToList();
        if (handedOver.Count > 0) _device.World.Awaited(Task.Run(() => _desktop.Forget(handedOver)));
        _missed = _notices.Where(notice => !notice.IsHandedOver && notice.At <= Now).MaxBy(notice => notice.At);
        var kept = _notices.Where(notice => notice.At > Now).Select(notice => notice with { IsHandedOver = false }).ToList();
        if (kept.SequenceEqual(_notices)) return;
        _notices.Clear();
        _notices.AddRange(kept);
        Save();
    }

    /// <summary>A computer that has slept finds several; only the last is still news. Runs in every frame.</summary>
    private void ShowDue()
    {
        Notice? last = null;
        foreach (var notice in _notices)
            if (notice.At <= Now && notice.At >= (last?.At ?? default)) last = notice;
        if (last is not null) Show(last);
    }

    private void Show(Notice due)
    {
        var world = _device.World;
        var icon = _icons.FileOf(due.Icon);
        _notices.RemoveAll(notice => notice.At <= due.At);
        Save();
        world.Awaited(Task.Run(() =>
        {
            if (!_desktop.Show(due, icon)) world.Post(() => world.Start(ShowInGame(due)));
        }));
    }

    /// <summary>All at once: the player waits for the game to end.</summary>
    private void HandOver()
    {
        if (_notices.Count == 0) return;
        var taken = _desktop.ShowLater([.. _notices.Select(notice => (notice, _icons.FileOf(notice.Icon)))]);
        for (var i = 0; i < _notices.Count; i++) _notices[i] = _notices[i] with { IsHandedOver = taken[i] };
        Save();
    }

    private IEnumerator<Wait> ShowInGame(Notice notice)
    {
        yield return Wait.RealSeconds(SecondsUntilShown);
        yield return Wait.Until(() => _device.Pages.Count == 0);
        var page = SystemPage.Open(_device, "notice", covers: false);
        NoticeIcons.Show(page.Root, _device.World, notice.Icon);
        page.Write("Safe/Page/Toast/Texts/Title", notice.Title);
        page.Write("Safe/Page/Toast/Texts/Text", notice.Text);
        page.OnTap("Safe/Page/Toast", page.Close);
        yield return Wait.RealSeconds(SecondsShown);
        page.Close();
    }

    private List<Notice> Read()
    {
        try { return JsonSerializer.Deserialize(_device.World.Files.Read(FilePath) ?? "[]"u8, NoticeJson.Default.ListNotice) ?? []; }
        catch (Exception problem) when (problem is JsonException or IOException or UnauthorizedAccessException)
        {
            _device.World.Files.SetAside(FilePath, problem.Message);
            return [];
        }
    }

    private void Save()
    {
        try { _device.World.Files.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(_notices, NoticeJson.Default.ListNotice)); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            _device.World.Log.Error(problem, FilePath);
        }
    }
}
