using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>What the features have on the menu. Each entry is there while the player has its feature and it has something to show.</summary>
/// <param name="rearranging">Entries are about to come or go before the player's eyes.</param>
/// <param name="rearranged">Entries have come or gone.</param>
internal sealed class MenuEntries(IMenu menu, Node template, Action rearranging, Action rearranged)
{
    private readonly IMenuEntry[] _entries = [.. template.AllBelow<IMenuEntry>()];
    private readonly HashSet<IMenuEntry> _shown = [];
    private readonly StartScreenPopups _popups = new();
    private IMenuEntry[] _there = [];
    private bool _isOpen, _takesTaps;

    public void Show()
    {
        if (_isOpen) return;
        _isOpen = true;
        foreach (var entry in _entries) entry.Changed += Update;
        Update();
        _popups.Collect(_entries.Where(_shown.Contains));
    }

    public void Subscribe()
    {
        _takesTaps = true;
        foreach (var entry in _shown) Guard(entry.Subscribe);
        _popups.Start();
    }

    public void Unsubscribe()
    {
        _takesTaps = false;
        _popups.Stop();
        foreach (var entry in _shown) Guard(entry.Unsubscribe);
    }

    public void Hide()
    {
        if (!_isOpen) return;
        _isOpen = false;
        foreach (var entry in _entries) entry.Changed -= Update;
        foreach (var entry in _shown) Guard(entry.Hide);
        _shown.Clear();
    }

    /// <summary>Entries change at any moment, also while they are being shown.</summary>
    private void Update()
    {
        foreach (var entry in _entries)
        {
            if (entry.IsOffered == _shown.Contains(entry)) continue;
            if (_shown.Add(entry))
            {
                Guard(() => entry.Show(menu));
                if (_takesTaps) Guard(entry.Subscribe);
            }
            else
            {
                _shown.Remove(entry);
                if (_takesTaps) Guard(entry.Unsubscribe);
                Guard(entry.Hide);
            }
        }
        Place();
    }

    private void Place()
    {
        IMenuEntry[] there = [.. _entries.Where(entry => _shown.Contains(entry) && entry.HasContent)];
        if (_takesTaps && !there.SequenceEqual(_there)) rearranging();
        _there = there;
        Dictionary<Node, int> places = [];
        foreach (var entry in _entries)
        {
            var node = ((Component)entry).Node;
            node.Active = there.Contains(entry);
            if (!node.Active || node.Parent is not { } column) continue;
            var above = places.GetValueOrDefault(column);
            places[column] = above + 1;
            Guard(() => entry.SetNeighbours(above));
        }
        rearranged();
    }

    /// <summary>A feature in trouble must not take the menu with it.</summary>
    private static void Guard(Action step)
    {
        try { step(); }
        catch (Exception problem) { World.Current.Log.Error(problem, step.Target); }
    }
}
