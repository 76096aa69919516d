/*
 * Forwards help desk requests to the native module and turns what comes back into two callbacks.
 * Initialize stores the callbacks and subscribes to focus changes and native messages before it
 * makes its own native call, so an early answer already finds its receiver. Opening a page sets a
 * flag, which the next focus gain clears and reports as a close.
 */
using System.Globalization;

namespace KivoChess.Native;

/// <summary>
/// Connects to the native help desk. It covers the game, so the player has closed it when the game gets the focus
/// again.
/// </summary>
public sealed class KivoZendeskAndroid : IKivoZendeskImplementation
{
    private enum Methods
    {
        Initialize,
        ShowUserTickets,
        ShowHelpCenter,
        CheckTickets,
    }

    private UnreadMessagesDelegate? _onCountChanged;
    private Action? _onZendeskClosed;
    private bool _isZendeskOpened;

    public void Initialize(UnreadMessagesDelegate onMessagesCountChanged, Action onZendeskClosed)
    {
        _onCountChanged = onMessagesCountChanged;
        _onZendeskClosed = onZendeskClosed;
        AppFocusEvents.Instance.FocusChanged += ApplicationOnfocusChanged;
        KivoDispatcher.RegisterListener(OnNativeMessage);
        Call(Methods.Initialize);
    }

    public void ShowUserTickets(string? json, int themeId) => Open(Methods.ShowUserTickets, json);

    public void ShowHelpCenter(string? json, int themeId) => Open(Methods.ShowHelpCenter, json);

    public void RequestUnreadMessagesCount() => Call(Methods.CheckTickets);

    private void Open(Methods page, string? json)
    {
        _isZendeskOpened = true;
        Call(page, json);
    }

    private void ApplicationOnfocusChanged(bool isFocused)
    {
        // Focus can also come back after other interruptions, so only a gain that follows Open
        // counts. Resetting the flag before the callback keeps one opening from being reported
        // twice.
        if (!isFocused || !_isZendeskOpened)
            return;
        _isZendeskOpened = false;
        _onZendeskClosed?.Invoke();
    }

    private void OnNativeMessage(string message, string data)
    {
        if (message != "ETicketsCountUpdated")
            return;
        // The style allows a sign but no spaces or separators, so "-2" is read, while "3 " or
        // "1,000" gives -1. RequestCallback in ZendeskRequestMessagesController takes -1 as a
        // failed request.
        var isNumber = int.TryParse(data, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var count);
        _onCountChanged?.Invoke(isNumber ? count : -1);
    }

    private static void Call(Methods method, params object?[] arguments) =>
        AndroidInvoker.CallStatic(AndroidModule.Zendesk, method, KivoZendesk.Tag, arguments);
}
