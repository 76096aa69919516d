using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>Explains the calendar to a player who opens it for the first time.</summary>
public sealed class DailyChallengeTutorialWindow : SlidedPopUpVc<PagesSettings>
{
    public override string ScreenId => "dc_tutorial";

    protected override bool DoesBackKeyClose => true;

    protected override void RequestButtonSound() =>
        DailyChallengeContext.Service<DailyChallengeSoundController>().PlaySound(DailyChallengeSoundType.Click);

    protected override void SendOnBoardingStep(int step, int fromStep) { }
}
