using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Mirrors a node and everything below it while the language is written from right to left. A hidden node is mirrored
/// when it is shown.
/// </summary>
[PackSafe]
public class TransformArabicFixer : Component
{
    private LocalizationControllerBase? _localization;
    private bool _isMirrored;
    private bool _isDirty;

    protected override void OnCreated()
    {
        _localization = LocalizationControllerBase.Instance;
        if (_localization is null)
            return;
        _localization.OnLanguageChange += OnLocalizationChanged;
        OnLocalizationChanged();
    }

    protected override void OnActivated()
    {
        if (_isDirty)
            UpdateTransform();
    }

    protected override void OnDestroyed()
    {
        if (_localization is not null)
            _localization.OnLanguageChange -= OnLocalizationChanged;
    }

    public void UpdateTransform()
    {
        OnUpdateTransform();
        _isDirty = false;
    }

    protected virtual void OnUpdateTransform()
    {
        _isMirrored = !_isMirrored;
        Node.FlipX();
    }

    private void OnLocalizationChanged()
    {
        var changes = _localization!.Provider.IsArabic() != _isMirrored;
        _isDirty = changes && !Node.ActiveInTree;
        if (changes && !_isDirty)
            OnUpdateTransform();
    }
}
