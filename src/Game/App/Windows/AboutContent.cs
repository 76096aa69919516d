using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>What stands in the About window, whether that is a page or a sheet.</summary>
public sealed class AboutContent : Component
{
    [Authored] private AboutLinks _links = null!;
    [Authored] private ParametrizedLocalizedRichTextField _versionText = null!;
    [Authored] private Button _moreGamesButton = null!, _visitKivolaneButton = null!, _facebookButton = null!;
    [Authored] private Button _termsButton = null!, _privacyPolicyButton = null!, _licensesButton = null!;
    [Authored] private Button _backButton = null!;
    [Authored] private List<Button> _doneButton = [];

    internal void SetText(string version) => _versionText.SetParameters(version);

    internal void OnSubscribe(AboutWindowController controller)
    {
        foreach (var (button, address) in Pages) button.Clicked += () => ApplicationUtils.OpenURL("", address);
        _backButton.Clicked += controller.OnBackButton;
        foreach (var button in _doneButton) button.Clicked += controller.OnDoneButton;
    }

    /// <summary>Also those that cannot be seen now: a listener left behind would go back twice at the next tap.</summary>
    internal void OnUnsubscribe()
    {
        foreach (var (button, _) in Pages) button.ClearClicked();
        _backButton.ClearClicked();
        foreach (var button in _doneButton) button.ClearClicked();
    }

    private (Button Button, string Address)[] Pages =>
    [
        (_moreGamesButton, _links.MoreGames), (_visitKivolaneButton, _links.Website), (_facebookButton, _links.Community),
        (_termsButton, _links.Terms), (_privacyPolicyButton, _links.PrivacyPolicy), (_licensesButton, _links.Licences),
    ];
}
