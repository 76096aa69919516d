using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Game;

/// <summary>The content of the About window, which can be a page or a sheet.</summary>
public sealed class AboutContent : Component
{
    [Authored]
    private AboutLinks _links = null!;

    [Authored]
    private ParametrizedLocalizedRichTextField _versionText = null!;

    [Authored]
    private Button _moreGamesButton = null!;

    [Authored]
    private Button _visitKivolaneButton = null!;

    [Authored]
    private Button _facebookButton = null!;

    [Authored]
    private Button _termsButton = null!;

    [Authored]
    private Button _privacyPolicyButton = null!;

    [Authored]
    private Button _licensesButton = null!;

    [Authored]
    private Button _backButton = null!;

    [Authored]
    private List<Button> _doneButton = [];

    internal void SetText(string version) => _versionText.SetParameters(version);

    /// <summary>Hides buttons for web pages without an address.</summary>
    protected override void OnCreated()
    {
        if (_links is null)
            return;
        (Button Button, string Address)[] web =
        [
            (_moreGamesButton, _links.MoreGames),
            (_visitKivolaneButton, _links.Website),
            (_facebookButton, _links.Community),
        ];
        foreach (var (button, address) in web)
            button.Node.Active = address.Length > 0;
        var shown = web.Where(row => row.Address.Length > 0)
            .Select(row => row.Button.Node.Get<KivoRoundedUiElement>()!)
            .ToList();
        for (var i = 0; i < shown.Count; i++)
            shown[i].Rounding = (i == 0 ? ButtonRounding.Top : 0) | (i == shown.Count - 1 ? ButtonRounding.Bottom : 0);
        _moreGamesButton.Node.Parent!.Active = shown.Count > 0;
    }

    internal void OnSubscribe(AboutWindowController controller)
    {
        foreach (var (button, address, own) in Pages)
            button.Clicked += address.Length > 0 ? () => ApplicationUtils.OpenURL("", address) : own;
        _backButton.Clicked += controller.OnBackButton;
        foreach (var button in _doneButton)
            button.Clicked += controller.OnDoneButton;
    }

    /// <summary>
    /// Removes the listeners of all buttons, also of hidden ones. A listener that stays would be added twice the next
    /// time.
    /// </summary>
    internal void OnUnsubscribe()
    {
        foreach (var (button, _, _) in Pages)
            button.RemoveClickListeners();
        _backButton.RemoveClickListeners();
        foreach (var button in _doneButton)
            button.RemoveClickListeners();
    }

    /// <summary>The target of each row: a web page if there is an address, otherwise a page of the game.</summary>
    private (Button Button, string Address, Action Own)[] Pages
    {
        get
        {
            var app = ProjectContext.GetInstance<IKivoAppController>()!;
            return
            [
                (_moreGamesButton, _links.MoreGames, Nowhere),
                (_visitKivolaneButton, _links.Website, Nowhere),
                (_facebookButton, _links.Community, Nowhere),
                (_termsButton, _links.Terms, app.ShowTerms),
                (_privacyPolicyButton, _links.PrivacyPolicy, app.ShowPrivacyPolicy),
                (_licensesButton, _links.Licences, app.ShowLicences),
            ];

            static void Nowhere() { }
        }
    }
}
