using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>Round corners of a row, which depend on its place in the group.</summary>
public enum ButtonRounding
{
    None = 0,
    Top = 1,
    Bottom = 2,
    Around = 3,
}

/// <summary>A row in a list. The last row of a group has no line below it.</summary>
public sealed class KivoRoundedUiElement : Component
{
    [Authored]
    private Image _background = null!;

    [Authored]
    private Node? _separator;

    [Authored]
    public ButtonRounding Rounding
    {
        get;
        set
        {
            if (!Enum.IsDefined(value))
                throw new ArgumentOutOfRangeException(nameof(value), value, "Unknown rounding");
            field = value;
            if (_background is not null)
                Apply(); // a template may set the rounding before the background exists
        }
    }

    protected override void OnCreated() => Apply();

    private void Apply()
    {
        _background.Rounded = Rounding switch
        {
            ButtonRounding.Top => Corners.Top,
            ButtonRounding.Bottom => Corners.Bottom,
            ButtonRounding.Around => Corners.All,
            _ => Corners.None,
        };
        if (_separator is not null)
            _separator.Active = Rounding is ButtonRounding.None or ButtonRounding.Top;
    }
}
