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
    private readonly List<Notice> _notices = [];
    private Notice? _missed;
    private bool _isRead;

    public NotificationPlugin(LocalDevice device, DesktopNotices desktop) => (_device, _desktop) = (device, desktop);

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
        var id = NewId();
        _notices.Add(new(id, title, text, utc));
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

    private void ShowDue()
    {
        for (var i = _notices.Count - 1; i >= 0; i--)
            if (_notices[i].At <= Now) Show(i);
    }

    private void Show(int index)
    {
        var (world, due) = (_device.World, _notices[index]);
        _notices.RemoveAt(index);
        Save();
        world.Awaited(Task.Run(() =>
        {
            if (!_desktop.Show(due)) world.Post(() => world.Start(ShowInGame(due)));
        }));
    }

    /// <summary>A desktop that cannot take one is not asked again: the player waits for the game to end.</summary>
    private void HandOver()
    {
        var takesThem = true;
        for (var i = 0; i < _notices.Count && takesThem; i++)
        {
            takesThem = _desktop.ShowLater(_notices[i]);
            _notices[i] = _notices[i] with { IsHandedOver = takesThem };
        }
        if (_notices.Count > 0) Save();
    }

    private IEnumerator<Wait> ShowInGame(Notice notice)
    {
        yield return Wait.RealSeconds(SecondsUntilShown);
        yield return Wait.Until(() => _device.Pages.Count == 0);
        var page = SystemPage.Open(_device, "notice", covers: false);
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
            _device.World.Log.Error(problem, FilePath);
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
