using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Lays one box out like another one, again whenever its own box has got another size: for two that cannot lie in each other.</summary>
public sealed class DailyChallengeRectDuplication : Component, ISizeHook
{
    [Authored] private Box _currentRect = null!, _targetRect = null!;

    void ISizeHook.OnSizeChanged()
    {
        (_targetRect.Pivot, _targetRect.Anchors) = (_currentRect.Pivot, _currentRect.Anchors);
        (_targetRect.Offset, _targetRect.ExtraSize) = (_currentRect.Offset, _currentRect.ExtraSize);
    }
}
