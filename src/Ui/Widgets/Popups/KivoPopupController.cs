namespace KivoChess.Ui;

/// <summary>
/// A message with one or two buttons above the current screen. Has to be opened as a popup with a <see
/// cref="KivoPopupData"/>.
/// </summary>
public sealed class KivoPopupController : AbstractWindowController<KivoPopupView>, IOpen<KivoPopupData>
{
    private KivoPopupData? _data;

    /// <summary>Empty while no message is shown.</summary>
    public override string ScreenId => _data?.ScreenId ?? "";

    public void Open(KivoPopupData data) => _data = data;

    protected override void OnSubscribe()
    {
        if (_data is null)
            return;
        _view.OnSubscribe(_data.Button1Data, _data.Button2Data);
        _manager.OnEscape = _data.BackButtonClick;
    }

    /// <summary>Sets the texts first, because the size of the card depends on them.</summary>
    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        if (_data is not null)
            _view.SetData(_data);
        base.OnShow(playAnimation, onComplete);
    }

    protected override void OnHide(bool playAnimation, Action onComplete)
    {
        _data = null;
        base.OnHide(playAnimation, onComplete);
    }
}
