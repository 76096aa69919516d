namespace KivoChess.Desktop;

/// <summary>A pause in place of a rewarded video. A player who waits until its end gets the reward.</summary>
internal sealed class RewardedPause : FullScreenAd
{
    private bool _isCancelled;

    public RewardedPause(LocalDevice device)
        : base(device, "pause", "Pause/Card/Middle", device.Settings.Number("reward_seconds")) =>
        Page.OnTap("Pause/Card/Cancel", GoBack);

    public override bool IsEarned => !_isCancelled && Progress >= 1;

    public override bool IsOver()
    {
        base.IsOver();
        return _isCancelled || Progress >= 1;
    }

    protected override void GoBack() => _isCancelled = true;
}
