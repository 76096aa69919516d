using System.Globalization;
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A ring that is filled clockwise, with a dot at each end of the arc and a text in the centre.</summary>
public sealed class RoundedProgressBar : Component
{
    private const float DotSize = 1 / 11.33333f;

    [Authored]
    private Box _back = null!;

    [Authored]
    private Box _progress = null!;

    [Authored]
    private Box _static = null!;

    [Authored]
    private Box _dynamic = null!;

    [Authored]
    private Image _progressImage = null!;

    [Authored]
    private Label _value = null!;

    [Authored]
    private bool _isFontSizeAdjusting;

    [Authored]
    private float _fontSizeScale = 0.3f;

    protected override void OnCreated() => SetProgress(0);

    /// <summary>Sets the progress from 0 to 1, and shows it in percent.</summary>
    public void SetProgress(float progress)
    {
        SetProgressValue(progress);
        SetTextValue($"{((int)(progress * 100)).ToString(CultureInfo.InvariantCulture)}%");
    }

    /// <summary>Sets the progress without changing the text.</summary>
    public void SetProgressValue(float progress)
    {
        _dynamic.WorldTurn = progress * -360;
        _progressImage.Fill = progress;
    }

    public void SetTextValue(string text) => _value.Text = text;

    /// <summary>Fits all parts to the width in the ring's layout settings.</summary>
    public void UpdateSize()
    {
        var hint = Node.Get<SizeHint>()!;
        var width = hint.MinHeight = hint.MinWidth;
        foreach (var part in (Box[])[Box, _back, _progress])
            part.ExtraSize = new(width);
        _static.ExtraSize = _dynamic.ExtraSize = new Vector2(width * DotSize);
        if (_isFontSizeAdjusting)
            _value.Size = width * _fontSizeScale;
    }
}
