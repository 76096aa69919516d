using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>A sample of a window with separate classes for logic and view. Its button does nothing.</summary>
public sealed class Test1WindowController : AbstractWindowController<Test1WindowView>
{
    public override string ScreenId => "";

    protected override void OnSubscribe() => _view.Subscribe(OnClick);

    private static void OnClick() { }
}

public sealed class Test1WindowView : AbstractWindowView
{
    [Authored]
    private Button _buttonOk = null!;

    [Authored]
    private Image _image = null!;

    public void Subscribe(Action onClick) => _buttonOk.Clicked += onClick;

    public void SetImageSprite(Picture sprite) => _image.Picture = sprite;

    protected override void OnUnsubscribe() => _buttonOk.RemoveClickListeners();
}
