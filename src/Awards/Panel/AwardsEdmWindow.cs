using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>Test panel with a button that opens the form for a new award.</summary>
public sealed class AwardsEdmWindow : Component
{
    [Authored]
    private Button _showCreateEventButton = null!;

    [Authored]
    private Node _createEventAwardGo = null!;

    public void ShowCreate() => _createEventAwardGo.Active = true;

    protected override void OnActivated() => _showCreateEventButton.Clicked += ShowCreate;

    protected override void OnDeactivated() => _showCreateEventButton.Clicked -= ShowCreate;
}
