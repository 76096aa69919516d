using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// The bridge between two stages. While it is locked, clouds hide the next stage, and a padlock shows the number of
/// that stage.
/// </summary>
[PackSafe]
public sealed class MapStageBridge : MapElementWithBackground
{
    public enum StageBridgeAnimationState
    {
        None = 0,
        Start = 1,
        LockerUnlock = 2,
        LockerDone = 3,
        Done = 4,
    }

    [Authored]
    private LockerController _lockerController = null!;

    [Authored]
    private CloudsController _cloudsController = null!;

    private Action<StageBridgeAnimationState>? _onAnimationStateChanged;

    public Box RT => Box;

    /// <summary>Index of the stage before the bridge.</summary>
    public int ID { get; private set; }
    public bool IsUnlocked { get; private set; }

    public void Setup(
        int id,
        string text,
        bool isUnlocked,
        bool isTablet,
        bool isLandscape,
        Color transparent,
        Color solid
    )
    {
        ID = id;
        _lockerController.Setup(isUnlocked: false, text);
        _cloudsController.Setup(isUnlocked, isTablet, isLandscape, transparent, solid);
        SetState(isUnlocked, isAnimated: false, null);
    }

    public void SetColors(Color transparent, Color solid) => _cloudsController.SetColors(transparent, solid);

    /// <param name="onAnimationStateChanged">Called at each step of the padlock's animation.</param>
    public void SetState(bool isUnlocked, bool isAnimated, Action<StageBridgeAnimationState>? onAnimationStateChanged)
    {
        _onAnimationStateChanged = onAnimationStateChanged;
        IsUnlocked = isUnlocked;
        _cloudsController.SetState(isUnlocked);
        if (!isAnimated)
            _lockerController.SetState(isUnlocked, isAnimated: false, null, null);
        else if (isUnlocked)
            _lockerController.SetState(isUnlocked: true, isAnimated: true, OnLockerStep, OnLockerDone);
    }

    public void SetPercent(float percent, bool animated) => _cloudsController.SetPercent(percent, animated);

    public void SetPercentAnimated(float percent) => SetPercent(percent, animated: true);

    /// <summary>Fits the clouds to the size of the view.</summary>
    public void ApplyScrollRectValues(Vector2 view, float contentHeight)
    {
        _cloudsController.StretchToWidth(view.X);
        _cloudsController.ApplyScrollRectValues(view.Y, contentHeight, Box.Offset.Y);
    }

    /// <summary>Called when the tablet was rotated, because the clouds then have another distance to move.</summary>
    public void OnRotate(bool isLandscape) => _cloudsController.OnRotate(isLandscape);

    public void CloseLogic()
    {
        _lockerController.CloseLogic();
        _cloudsController.CloseLogic();
    }

    private void OnLockerStep(LockerController.LockerAnimationState step)
    {
        if (step == LockerController.LockerAnimationState.Start)
            ReportState(StageBridgeAnimationState.Start);
        else if (step == LockerController.LockerAnimationState.ArcX)
            ReportState(StageBridgeAnimationState.LockerUnlock);
    }

    private void OnLockerDone()
    {
        ReportState(StageBridgeAnimationState.LockerDone);
        ReportState(StageBridgeAnimationState.Done);
    }

    private void ReportState(StageBridgeAnimationState state) => _onAnimationStateChanged?.Invoke(state);
}
