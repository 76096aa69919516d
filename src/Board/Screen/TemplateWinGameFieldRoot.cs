using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// The place of the board on the game screen. It sees to it that the field fits between the other parts of the screen, and then
/// lets the camera bring the board there.
/// </summary>
public sealed class TemplateWinGameFieldRoot : Component, ISizeHook
{
    /// <summary>As wide as the board with its margin.</summary>
    [Authored] public Box FieldRect { get; private set; } = null!;

    /// <summary>On the field's upper edge.</summary>
    [Authored] private Box _topEdge = null!;

    /// <summary>The board's slot in the screen's column, where the screen is one.</summary>
    [Authored] private SizeHint? _layoutElement;
    [Authored] private SizeHint[] _centerLayoutElements = [];
    [Authored] private Box? _root;

    private bool _isFitted;

    /// <summary>Brings the board back into its place, after that has moved. There is none where a template is only looked at.</summary>
    public void PlaceBoard()
    {
        if (_isFitted && ProjectContext.TryGetInstance<CameraController>(out var camera)) camera.SetCameraPosition(FieldRect, _topEdge);
    }

    /// <summary>The board has another size after a tablet has been rotated.</summary>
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
        if (_layoutElement is null || _root is null) return;
        var available = MathF.Floor(_root.Size.Y - _centerLayoutElements.Sum(element => MathF.Max(element.MinHeight, 0)));
        if (_layoutElement.PreferredHeight <= available) return;
        var part = available / _layoutElement.PreferredHeight;
        _layoutElement.MinHeight = _layoutElement.PreferredHeight = _layoutElement.PreferredWidth = available;
        FieldRect.ExtraSize *= part;
    }
}
