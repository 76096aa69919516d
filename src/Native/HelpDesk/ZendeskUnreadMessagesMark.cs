/*
 * Keeps a counter on screen up to date while the component is active. Activation fetches the help
 * desk object and starts a routine that waits for its initialization, then requests and shows the
 * count about once per second. Deactivation stops the routine, and the next activation starts a
 * new one.
 */
using System.Globalization;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>Shows the number of unread replies, and is hidden if there are none.</summary>
public sealed class ZendeskUnreadMessagesMark : Component
{
    [Authored]
    private Image _image = null!;

    [Authored]
    private Label _countText = null!;

    /// <summary>Whether the number is shown only once and not updated.</summary>
    [Authored]
    private bool _disableUpdate;

    private KivoZendesk? _zendesk;
    private int _prevCount;

    public void Initialize() => _zendesk ??= ProjectContext.GetInstance<KivoZendesk>();

    protected override void OnActivated()
    {
        Initialize();
        Start(UpdateCount());
    }

    protected override void OnDeactivated() => StopRoutines();

    private IEnumerator<Wait> UpdateCount()
    {
        if (_zendesk is null)
            yield break;
        yield return Wait.Until(() => _zendesk.IsInitialized);
        while (true)
        {
            // Asking on each pass is cheap if the requests go through
            // ZendeskRequestMessagesController, which drops those that come too early. A reply
            // that arrives after this pass has read the count appears in a later one.
            _zendesk.RequestUnreadMessagesCount();
            SetCount(_zendesk.MessagesCount);
            if (_disableUpdate)
                yield break;
            yield return Wait.RealSeconds(1);
        }
    }

    private void SetCount(int count)
    {
        if (count == _prevCount)
            return;
        _prevCount = count;
        _image.Enabled = _countText.Enabled = count > 0;
        if (count > 0)
            _countText.Text = count.ToString(CultureInfo.InvariantCulture);
    }
}
