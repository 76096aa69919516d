using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// The area of the board on the game screen. Makes the board fit between the other parts of the screen, and lets the
/// camera place it there.
/// </summary>
public sealed class TemplateWinGameFieldRoot : Component, ISizeHook
{
    /// <summary>Area of the board and its margin.</summary>
    [Authored]
    public Box FieldRect { get; private set; } = null!;

    /// <summary>
    /// A box on the upper edge of the board's area. The camera uses it to find this edge on the screen.
    /// </summary>
    [Authored]
    private Box _topEdge = null!;

    /// <summary>Sets the size of the board on screens where it is part of a column. Null on all others.</summary>
    [Authored]
    private SizeHint? _layoutElement;

    [Authored]
    private SizeHint[] _centerLayoutElements = [];

    [Authored]
    private Box? _root;

    private bool _isFitted;

    /// <summary>
    /// Moves the board into its area. Does nothing without a camera, for example when a test shows only this template.
    /// </summary>
    public void PlaceBoard()
    {
        if (_isFitted && ProjectContext.TryGetInstance<CameraController>(out var camera))
            camera.SetCameraPosition(FieldRect, _topEdge);
    }

    /// <summary>Also places the board again, because its area has another size after a rotation.</summary>
    void ISizeHook.OnSizeChanged() => PlaceBoard();

    protected override void OnStarted() => Start(FitAndPlaceBoard());

    private IEnumerator<Wait> FitAndPlaceBoard()
    {
        Node.GetAbove<GameScreenVc>()?.SetBannerWaferHeight();
        yield return Wait.EndOfFrame;
        ShrinkToAvailableHeight();
        _isFitted = true;
        PlaceBoard();
    }

    private void ShrinkToAvailableHeight()
    {
        if (_layoutElement is null || _root is null)
            return;
        var available = MathF.Floor(
            _root.Size.Y - _centerLayoutElements.Sum(element => MathF.Max(element.MinHeight, 0))
        );
        if (_layoutElement.PreferredHeight <= available)
            return;
        var part = available / _layoutElement.PreferredHeight;
        _layoutElement.MinHeight = _layoutElement.PreferredHeight = _layoutElement.PreferredWidth = available;
        FieldRect.ExtraSize *= part;
    }
}
