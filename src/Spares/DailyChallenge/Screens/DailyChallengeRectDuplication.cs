using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>
/// Copies the layout of <see cref="_currentRect"/> to <see cref="_targetRect"/> whenever the size of this component's
/// box changes. Useful if neither can be the parent of the other.
/// </summary>
public sealed class DailyChallengeRectDuplication : Component, ISizeHook
{
    [Authored]
    private Box _currentRect = null!;

    [Authored]
    private Box _targetRect = null!;

    void ISizeHook.OnSizeChanged()
    {
        _targetRect.Pivot = _currentRect.Pivot;
        _targetRect.Anchors = _currentRect.Anchors;
        _targetRect.Offset = _currentRect.Offset;
        _targetRect.ExtraSize = _currentRect.ExtraSize;
    }
}
