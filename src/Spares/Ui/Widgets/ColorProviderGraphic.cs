using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Provides a colour for other components.</summary>
public interface IColorProvider
{
    Color GetColor { get; }
}

/// <summary>Provides the colour of a visual.</summary>
public sealed class ColorProviderGraphic : Component, IColorProvider
{
    /// <summary>Visual whose colour is provided. By default, the one on the same node.</summary>
    [Authored] private Visual? _graphic;

    public Color GetColor => (_graphic ??= Node.Get<Visual>())?.Color ?? Color.Clear;
}
