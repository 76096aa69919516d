using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>
/// Copies the layout of one box to another whenever the size of its own box changes. Useful if one box cannot be the parent of the other.
/// </summary>
public sealed class DailyChallengeRectDuplication : Component, ISizeHook
{
    [Authored] private Box _currentRect = null!, _targetRect = null!;

    void ISizeHook.OnSizeChanged()
    {
        (_targetRect.Pivot, _targetRect.Anchors) = (_currentRect.Pivot, _currentRect.Anchors);
        (_targetRect.Offset, _targetRect.ExtraSize) = (_currentRect.Offset, _currentRect.ExtraSize);
    }
}
