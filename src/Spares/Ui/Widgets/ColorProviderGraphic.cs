using KivoChess.Engine;

namespace KivoChess.Ui;

public interface IColorProvider
{
    Color GetColor { get; }
}

public sealed class ColorProviderGraphic : Component, IColorProvider
{
    /// <summary>Visual whose colour is provided. By default, the one on the same node.</summary>
    [Authored]
    private Visual? _graphic;

    public Color GetColor => (_graphic ??= Node.Get<Visual>())?.Color ?? Color.Clear;
}
