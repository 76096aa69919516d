using System.Globalization;
using KivoChess.Core;

namespace KivoChess.Native;

/// <summary>
/// Schedules the notifications of one feature. Saves their ids, so that they can be cancelled in a later run too.
/// </summary>
public sealed class SimpleNotificationsScheduler
{
    /// <summary>
    /// Ids of the scheduled notifications. They are saved as JSON under the name `ids`, so the field must keep this
    /// name.
    /// </summary>
    internal sealed class ScheduledNotificationsData
    {
        public List<string>? ids = [];
    }

    private readonly string _saveKey;
    private readonly string _channelId;
    private readonly IDataProvider _dataProvider;
    private readonly ScheduledNotificationsData _notificationsData;

    public SimpleNotificationsScheduler(string id, string name, IDataProvider dataProvider)
    {
        _channelId = id;
        _saveKey = "notifications_" + id;
        _dataProvider = dataProvider;
        NotificationCenter.RegisterChannel(id, name, description: name, NotificationImportance.Default);
        _notificationsData = dataProvider.GetValue(_saveKey, new ScheduledNotificationsData());
    }

    public void SendNotification(SimpleNotificationData data)
    {
        var id = NotificationCenter.Schedule(_channelId, data);
        if (id <= 0)
            return;
        (_notificationsData.ids ??= []).Add(id.ToString(CultureInfo.InvariantCulture));
        _dataProvider.SetValue(_saveKey, _notificationsData);
    }

    public void CancelNotifications()
    {
        if (_notificationsData.ids is not { } ids)
            return;
        foreach (var text in ids)
            if (int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var id) && id > 0)
                NotificationCenter.Cancel(id);
        ids.Clear();
        _dataProvider.Delete<ScheduledNotificationsData>(_saveKey);
    }
}
