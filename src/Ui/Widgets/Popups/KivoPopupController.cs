namespace KivoChess.Ui;

/// <summary>Shows a message with one or two buttons over the present screen: open it as a popup, with a <see cref="KivoPopupData"/>.</summary>
public sealed class KivoPopupController : AbstractWindowController<KivoPopupView>, IOpen<KivoPopupData>
{
    private KivoPopupData? _data;
    private ILocalizationController _localizationController = null!;

    public override string? ScreenId => _data?.ScreenId;

    protected override void OnInit() => _localizationController = LocalizationControllerBase.Instance!;

    public void Open(KivoPopupData data)
    {
        _data = data;
        View.SetSorting(data.OverrideSorting, data.SortingOrder);
    }

    protected override void OnSubscribe()
    {
        if (_data is null) return;
        View.OnSubscribe(_data.Button1Data, _data.Button2Data);
        Manager.OnEscape = _data.BackButtonClick;
    }

    protected override void OnShow(bool playAnimation, Action? onComplete)
    {
        base.OnShow(playAnimation, onComplete);
        ShowTexts();
    }

    protected override void OnLanguageChanged(string languageCode) => ShowTexts();

    protected override void OnHide(bool playAnimation, Action? onComplete)
    {
        _data = null;
        base.OnHide(playAnimation, onComplete);
    }

    private void ShowTexts()
    {
        if (_data is not null) View.SetTexts(_data, _localizationController);
    }
}
