namespace KivoChess.Native;

public delegate void UnreadMessagesDelegate(int count);

/// <summary>Opens the help centre and the player's support tickets.</summary>
public interface IKivoZendesk
{
    /// <summary>Last known number of unread replies.</summary>
    int MessagesCount { get; }
    event UnreadMessagesDelegate? UpdateMessagesCount;

    /// <summary>Raised when the player has returned from the help desk.</summary>
    event Action? ZendeskClosed;

    void ShowUserTickets(int themeId);
    void ShowHelpCenter(int themeId);

    /// <summary>Sets a field that is sent with every ticket, by its id.</summary>
    void SetCustomParameter(string key, string value);
    void RequestUnreadMessagesCount();
}

/// <summary>Native side of the help desk. Fields are passed as JSON, or null if there are none.</summary>
public interface IKivoZendeskImplementation
{
    void Initialize(UnreadMessagesDelegate onMessagesCountChanged, Action onZendeskClosed);
    void ShowUserTickets(string? json, int themeId);
    void ShowHelpCenter(string? json, int themeId);
    void RequestUnreadMessagesCount();
}
