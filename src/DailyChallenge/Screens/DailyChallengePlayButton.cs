using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>
/// Additional content that an app shows on the play buttons of the daily challenge, such as a price. It is created and
/// destroyed with its button.
/// </summary>
public abstract class DailyChallengePlayButtonAbstractContent : Component
{
    public virtual void OnClick() { }
}

/// <summary>Additional content for each play button. All of it is optional.</summary>
public sealed class DailyChallengePlayButtonContentSettings
{
    [Authored]
    public Asset<DailyChallengePlayButtonAbstractContent> Calendar { get; init; }

    [Authored]
    public Asset<DailyChallengePlayButtonAbstractContent> LoseScreen { get; init; }

    [Authored]
    public Asset<DailyChallengePlayButtonAbstractContent> Banner { get; init; }

    public Asset<DailyChallengePlayButtonAbstractContent> For(DailyChallengePlayButton.Placement placement) =>
        placement switch
        {
            DailyChallengePlayButton.Placement.Banner => Banner,
            DailyChallengePlayButton.Placement.Calendar => Calendar,
            DailyChallengePlayButton.Placement.LoseScreen => LoseScreen,
            _ => throw new ArgumentOutOfRangeException(nameof(placement)),
        };
}

/// <summary>Adds the app's additional content to a play button.</summary>
public sealed class DailyChallengePlayButton : Component
{
    public enum Placement
    {
        Banner = 0,
        Calendar = 1,
        LoseScreen = 2,
    }

    [Authored]
    private Placement _placement;

    [Authored]
    private Button _button = null!;

    protected override void OnStarted()
    {
        if (
            DailyChallengeContext.GetInstance<DailyChallengePlayButtonContentSettings>()?.For(_placement)
            is not { IsSet: true } template
        )
            return;
        var content = template.Value.Copy(Node);
        content.Node.Active = true;
        _button.Clicked += content.OnClick;
    }
}
