/*
 * Turns the typed ids into claim models, waits until each picture has loaded or failed, then
 * claims them all in one call and shows the outcome in the label.
 */
using KivoChess.Awards;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>Test panel that claims awards by their ids, which are separated by spaces.</summary>
public sealed class TournamentsEdmWindow : Component
{
    [Authored]
    private TextField _awards = null!;

    [Authored]
    private Button _claim = null!;

    [Authored]
    private Label _answer = null!;

    private TournamentsInitializationData _data = null!;

    public void SetData(TournamentsInitializationData data) => _data = data;

    protected override void OnActivated()
    {
        _claim.Clicked += Claim;
        _awards.EnterPressed += Claim;
        _answer.Text = "";
    }

    protected override void OnDeactivated()
    {
        _claim.Clicked -= Claim;
        _awards.EnterPressed -= Claim;
    }

    private void Claim()
    {
        // Stops a claim that is still waiting for pictures, so that pressing again starts over
        // instead of claiming twice.
        StopRoutines();
        Start(
            Claim([
                .. _awards
                    .Text.Split(' ')
                    .Select(TournamentsAwardsController.ParseAwardId)
                    .Select(TournamentsHelper.GetClaimAwardModel),
            ])
        );
    }

    /// <summary>
    /// Claims the awards after their pictures are loaded, so that the awards screen can show the pictures at once.
    /// </summary>
    private IEnumerator<Wait> Claim(ClaimAwardModel[] models)
    {
        _answer.Text = "…";
        // Set to the full number before any request, and lowered on success and failure alike, so
        // a missing picture does not block the claim. With three ids, two loaded and one failed,
        // it goes from 3 to 0.
        var open = models.Length;
        foreach (var model in models)
            _data.AwardsManager.ProvideSprite(
                model.AwardId,
                AwardResourceType.Thumbnail,
                picture =>
                {
                    // The panel does not show the picture, so it gives it back at once.
                    _data.AwardsManager.ReleaseSprite(picture);
                    open--;
                },
                () => open--
            );
        yield return Wait.Until(() => open == 0);
        _answer.Text = _data.AwardsManager.ClaimAwards(models, saveAwardsData: true) ? "Claimed" : "Nothing new";
    }
}
