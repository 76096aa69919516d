using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Keeps a box from being mirrored in right-to-left languages, where whole windows are mirrored. Used for content that
/// must always look the same, such as a logo or a clock.
/// </summary>
[PackSafe]
public class LocalizedRectTransform : Component
{
    private LocalizationControllerBase? _localization;
    private MirroredLayout _layout = null!;

    [Authored]
    public bool NeedArabicScaleInverse = true;

    [Authored]
    public bool NeedInversePosition;

    protected override void OnCreated()
    {
        _layout = new(Node, label: null);
        _localization = LocalizationControllerBase.Instance;
        if (_localization is null)
            return;
        UpdateArabic();
        _localization.OnLanguageChange += UpdateArabic;
    }

    protected override void OnDestroyed()
    {
        if (_localization is not null)
            _localization.OnLanguageChange -= UpdateArabic;
    }

    private void UpdateArabic()
    {
        if (NeedArabicScaleInverse)
            _layout.Apply(_localization!.IsArabic(), inversePosition: NeedInversePosition);
    }
}
