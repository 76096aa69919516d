using System.Globalization;
using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>
/// Test panel that gives the player an event award with any date. Testers enter the award's id, or choose its look.
/// </summary>
public sealed class AwardsEdmCreateEventAward : Component
{
    [Authored]
    private Button _back = null!;

    [Authored]
    private Button _create = null!;

    [Authored]
    private AwardsEdmDateTime _timestamp = null!;

    /// <summary>Id of the new award.</summary>
    [Authored]
    private TextField _id = null!;

    /// <summary>
    /// Title of the new award. If it differs from the catalogue's title, it is used until the catalogue is loaded
    /// again.
    /// </summary>
    [Authored]
    private TextField _localization = null!;

    [Authored]
    private KivoToggle _isPostcard = null!;

    [Authored]
    private AwardsEdmEnumDropdownEventType _eventType = null!;

    [Authored]
    private AwardsEdmEnumDropdownFrameType _frameType = null!;

    [Authored]
    private Label _answer = null!;

    // Names of the pictures in the catalogue from which the tester chooses, one list for each type of award.
    [Authored]
    private List<string> _prizes = [];

    [Authored]
    private List<string> _postcards = [];

    [Authored]
    private List<string> _medals = [];

    private static AwardsManager Awards => AwardsManager.Instance!;

    public void OnBack() => Node.Active = false;

    protected override void OnActivated()
    {
        _back.Clicked += OnBack;
        _create.Clicked += OnCreatePressed;
        _answer.Text = "";
    }

    protected override void OnDeactivated()
    {
        _back.Clicked -= OnBack;
        _create.Clicked -= OnCreatePressed;
    }

    private void OnCreatePressed() =>
        _answer.Text =
            _timestamp.GetDateTime() is not { } time ? "There is no such day"
            : FindAward() is not { } award ? "The catalogue has no such award"
            : Create(award, time);

    private string Create(AwardsCatalogAwardMetaModel award, DateTime time)
    {
        if (_localization.Text.Length > 0)
            award.Localization[AwardsManager.AwardHeaderLocalizeKey] = _localization.Text;
        return Awards.ClaimAwards(
            [new(award.AwardId, AwardType.Event, isSyncRequired: true, time)],
            saveAwardsData: true
        )
            ? $"Created award {award.AwardId}"
            : $"The player has award {award.AwardId} already";
    }

    private AwardsCatalogAwardMetaModel? FindAward()
    {
        var catalogue = Awards.AwardsMetaManager;
        var prizes = catalogue.CachedAwards.Values.Where(entry =>
            AwardsManager.GetAwardType(entry.Meta!.Type) == AwardType.Event
        );
        if (_id.Text.Length > 0)
            return prizes
                .FirstOrDefault(entry => entry.Meta!.AwardId.ToString(CultureInfo.InvariantCulture) == _id.Text)
                ?.Meta;

        HashSet<uint> won =
        [
            .. Awards.GetEventsAwards().Select(award => GetSetId(catalogue.ProvideMeta(award.AwardId)!)),
        ];
        HashSet<string> looks = [.. GetPictureNames()];
        return prizes
            .Where(entry => looks.Contains(entry.Res.Split('/')[^1]))
            .Select(entry => entry.Meta!)
            .Where(award => !won.Contains(GetSetId(award)))
            .MaxBy(award => award.AwardId);
    }

    private IEnumerable<string> GetPictureNames()
    {
        var all = _eventType.GetValue() switch
        {
            AwardEventType.None => _isPostcard.State ? _postcards : [.. _prizes, .. _medals],
            AwardEventType.LiveOps => _isPostcard.State ? _postcards : _prizes,
            AwardEventType.Tournaments => _medals,
            _ => [],
        };
        var frame = (int)_frameType.GetValue();
        return frame == 0 ? all : all.Where((_, place) => place % 4 == frame - 1);
    }

    /// <summary>
    /// Returns the id of an award's set, such as bronze, silver and gold of one event. An award without a set counts as
    /// a set of its own.
    /// </summary>
    private static uint GetSetId(AwardsCatalogAwardMetaModel award) => award.SetId > 0 ? award.SetId : award.AwardId;
}
