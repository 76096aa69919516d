using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Shows the banners, tabs and buttons of features on the menu. Each is visible while its feature is available to the
/// player and has something to show.
/// </summary>
/// <param name="beforeChange">Called before entries appear or disappear in the visible menu.</param>
/// <param name="afterChange">Called after each update of the entries.</param>
internal sealed class MenuEntries(IMenu menu, Node menuNode, Action beforeChange, Action afterChange)
{
    private readonly IMenuEntry[] _entries = [.. menuNode.AllBelow<IMenuEntry>()];
    private readonly HashSet<IMenuEntry> _shown = [];
    private readonly StartScreenPopups _popups = new();
    private IMenuEntry[] _visible = [];
    private bool _isOpen;
    private bool _isSubscribed;

    public void Show()
    {
        if (_isOpen)
            return;
        _isOpen = true;
        foreach (var entry in _entries)
            entry.Changed += Update;
        Update();
        _popups.Collect(_entries.Where(_shown.Contains));
    }

    public void Subscribe()
    {
        _isSubscribed = true;
        foreach (var entry in _shown)
            CallSafely(entry.Subscribe);
        _popups.Start();
    }

    public void Unsubscribe()
    {
        _isSubscribed = false;
        _popups.Stop();
        foreach (var entry in _shown)
            CallSafely(entry.Unsubscribe);
    }

    public void Hide()
    {
        if (!_isOpen)
            return;
        _isOpen = false;
        foreach (var entry in _entries)
            entry.Changed -= Update;
        foreach (var entry in _shown)
            CallSafely(entry.Hide);
        _shown.Clear();
    }

    /// <summary>
    /// Shows or hides entries after a change. Can be called at any moment, also while entries are being shown.
    /// </summary>
    private void Update()
    {
        foreach (var entry in _entries)
        {
            if (entry.IsOffered == _shown.Contains(entry))
                continue;
            if (_shown.Add(entry))
            {
                CallSafely(() => entry.Show(menu));
                if (_isSubscribed)
                    CallSafely(entry.Subscribe);
            }
            else
            {
                _shown.Remove(entry);
                if (_isSubscribed)
                    CallSafely(entry.Unsubscribe);
                CallSafely(entry.Hide);
            }
        }
        Arrange();
    }

    private void Arrange()
    {
        IMenuEntry[] visible = [.. _entries.Where(entry => _shown.Contains(entry) && entry.HasContent)];
        if (_isSubscribed && !visible.SequenceEqual(_visible))
            beforeChange();
        _visible = visible;
        Dictionary<Node, int> places = [];
        foreach (var entry in _entries)
        {
            var node = ((Component)entry).Node;
            node.Active = visible.Contains(entry);
            if (!node.Active || node.Parent is not { } column)
                continue;
            var above = places.GetValueOrDefault(column);
            places[column] = above + 1;
            CallSafely(() => entry.SetBannersAbove(above));
        }
        afterChange();
    }

    /// <summary>Calls a method of an entry. An exception is logged and does not affect the rest of the menu.</summary>
    private static void CallSafely(Action call)
    {
        try
        {
            call();
        }
        catch (Exception problem)
        {
            World.Current.Log.Error(problem, call.Target);
        }
    }
}
