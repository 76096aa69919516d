namespace KivoChess.Native;

public delegate void UnreadMessagesDelegate(int count);

/// <summary>The help desk: a help centre, and the player's own questions to it.</summary>
public interface IKivoZendesk
{
    /// <summary>Answers that the player has not read, as far as is known.</summary>
    int MessagesCount { get; }
    event UnreadMessagesDelegate? UpdateMessagesCount;

    /// <summary>The player came back from the help desk.</summary>
    event Action? ZendeskClosed;

    void ShowUserTickets(int themeId);
    void ShowHelpCenter(int themeId);

    /// <summary>A field that comes with every question, by its id.</summary>
    void SetCustomParameter(string key, string value);
    void RequestUnreadMessagesCount();
}

/// <summary>The native side of it. The fields come as JSON, or null when there are none.</summary>
public interface IKivoZendeskImplementation
{
    void Initialize(UnreadMessagesDelegate onMessagesCountChanged, Action onZendeskClosed);
    void ShowUserTickets(string? json, int themeId);
    void ShowHelpCenter(string? json, int themeId);
    void RequestUnreadMessagesCount();
}
