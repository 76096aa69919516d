using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>Opens the help desk with data about the player, and counts unread replies.</summary>
public class KivoZendesk : EInitializeBase, IKivoZendesk
{
    public const string Tag = "[zendesk]";
    public const string EuidKey = "360012974318";
    private const string AbGroupsKey = "360009076018";

    private readonly OrderedDictionary<string, string> _customKeys = [];
    private KivoZendeskAndroid _implementation = null!;
    private ZendeskRequestMessagesController _zendeskRequestMessagesController = null!;

    public KivoZendesk() => WrapperContext.Bind<IKivoZendesk>(this);

    public virtual int MessagesCount => IsInitialized ? _zendeskRequestMessagesController.MessagesCount : 0;

    public event UnreadMessagesDelegate? UpdateMessagesCount;
    public event Action? ZendeskClosed;

    public virtual void ShowUserTickets(int themeId)
    {
        SaveOpeningTime();
        _implementation.ShowUserTickets(DictionaryToJson(_customKeys), themeId);
    }

    public virtual void ShowHelpCenter(int themeId)
    {
        SaveOpeningTime();
        _implementation.ShowHelpCenter(DictionaryToJson(_customKeys), themeId);
    }

    public virtual void SetCustomParameter(string key, string value) => _customKeys[key] = value;

    public virtual void RequestUnreadMessagesCount()
    {
        if (!IsInitialized)
            throw new ENotInitializedException(GetType());
        _zendeskRequestMessagesController.RequestUnreadMessagesCount();
    }

    /// <summary>
    /// Returns the fields as a JSON object, or null if there are none. Characters that need escaping are removed.
    /// </summary>
    public static string? DictionaryToJson(IReadOnlyDictionary<string, string> args)
    {
        var fields = args.Select(field =>
            $"\"{field.Key}\":\"{KivoLaneAnalytics.RemoveInvalidJsonFieldSymbols(field.Value)}\""
        );
        return args.Count == 0 ? null : "{" + string.Join(',', fields) + "}";
    }

    protected override void OnInitialize()
    {
        _implementation = new();
        _zendeskRequestMessagesController = new(_implementation, OnMessagesCountUpdated);
        _implementation.Initialize(_zendeskRequestMessagesController.RequestCallback, OnZendeskClosed);
        SetInitialized();
        WrapperContext.AddCallback<IKivoAbController>(controller =>
        {
            controller.ActualGroupsUpdated += SetAbGroups;
            SetAbGroups(controller.ActualGroups);
        });
        WrapperContext.AddCallback<IConfigController>(_zendeskRequestMessagesController.SetConfigController);
    }

    private void OnMessagesCountUpdated(int count) =>
        World.Current.Log.Notify(UpdateMessagesCount, listener => listener(count));

    private void SetAbGroups(string[] groups) => SetCustomParameter(AbGroupsKey, string.Join(',', groups));

    private void SaveOpeningTime()
    {
        if (!IsInitialized)
            throw new ENotInitializedException(GetType());
        _zendeskRequestMessagesController.LastZendeskOpened = ETime.UtcNow;
    }

    private void OnZendeskClosed()
    {
        _zendeskRequestMessagesController.ZendeskClosed();
        World.Current.Log.Notify(ZendeskClosed, static listener => listener());
    }
}
