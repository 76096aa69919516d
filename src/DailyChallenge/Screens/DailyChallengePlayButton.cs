using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Something that an app puts on the buttons that start a day, such as what a game costs. It comes and goes with its button.</summary>
public abstract class DailyChallengePlayButtonAbstractContent : Component
{
    /// <summary>The button was tapped.</summary>
    public virtual void OnClick() { }
}

/// <summary>What stands on which button. None has to have anything.</summary>
public sealed class DailyChallengePlayButtonContentSettings
{
    [Authored] public Asset<DailyChallengePlayButtonAbstractContent> Calendar { get; init; }
    [Authored] public Asset<DailyChallengePlayButtonAbstractContent> LoseScreen { get; init; }
    [Authored] public Asset<DailyChallengePlayButtonAbstractContent> Banner { get; init; }

    public Asset<DailyChallengePlayButtonAbstractContent> For(DailyChallengePlayButton.Placement placement) => placement switch
    {
        DailyChallengePlayButton.Placement.Banner => Banner,
        DailyChallengePlayButton.Placement.Calendar => Calendar,
        DailyChallengePlayButton.Placement.LoseScreen => LoseScreen,
        _ => throw new ArgumentOutOfRangeException(nameof(placement)),
    };
}

/// <summary>Makes a button one of those that start a day.</summary>
public sealed class DailyChallengePlayButton : Component
{
    public enum Placement { Banner = 0, Calendar = 1, LoseScreen = 2 }

    [Authored] private Placement _placement;
    [Authored] private Button _button = null!;

    protected override void OnStarted()
    {
        if (DailyChallengeContext.GetInstance<DailyChallengePlayButtonContentSettings>()?.For(_placement) is not { IsSet: true } template) return;
        var content = template.Value.Copy(Node);
        content.Node.Active = true;
        _button.Clicked += content.OnClick;
    }
}
