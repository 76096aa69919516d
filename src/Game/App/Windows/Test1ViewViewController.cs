using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// A sample of a window with logic and view in one class. <see cref="Test1WindowController"/> shows how to separate
/// them.
/// </summary>
public sealed class Test1ViewViewController : AbstractWindowViewController
{
    [Authored]
    private Button _buttonOk = null!;

    [Authored]
    private Image _image = null!;

    public override string ScreenId => "";

    public void SetImageSprite(Picture sprite) => _image.Picture = sprite;

    protected override void OnSubscribe() => _buttonOk.Clicked += OnClick;

    protected override void OnUnsubscribe() => _buttonOk.RemoveClickListeners();

    private static void OnClick() { }
}
