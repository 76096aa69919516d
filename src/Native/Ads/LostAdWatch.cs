using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// Ends a full-screen ad if the native side does not report its end, because the game ignores input until then. This
/// happens if the ad does not appear, or if the player returns from it without a message.
/// </summary>
internal sealed class LostAdWatch(Action<AdState> end)
{
    private const float MaxSecondsToAppear = 8;
    private const float MaxSecondsToReport = 1;

    private Routine? _timer;
    private bool _isOpen;

    public void OnAdStateChanged(AdState state)
    {
        if (state is not (AdState.showing or AdState.shown or AdState.closed or AdState.noads))
            return;
        _timer?.Stop();
        _isOpen = state is AdState.showing or AdState.shown;
        if (state == AdState.showing)
            EndAdAfter(MaxSecondsToAppear, AdState.noads);
    }

    public void AppStateChanged(KivoAppState state)
    {
        if (!_isOpen)
            return;
        _timer?.Stop(); // the ad has appeared, or the player has switched to another app
        if (state == KivoAppState.foreground)
            EndAdAfter(MaxSecondsToReport, AdState.closed);
    }

    private void EndAdAfter(float seconds, AdState state) =>
        _timer = RoutineManager.Instance?.InvokeAction(
            () =>
            {
                World.Current.Log.Warn(
                    $"The end of an ad was not reported, so the game continues as if its state were {state}"
                );
                end(state);
            },
            seconds,
            isRealTime: true
        );
}
