using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Has a colour that others can take over.</summary>
public interface IColorProvider
{
    Color GetColor { get; }
}

/// <summary>The colour of something that is drawn.</summary>
public sealed class ColorProviderGraphic : Component, IColorProvider
{
    /// <summary>What is beside this one, unless said.</summary>
    [Authored] private Visual? _graphic;

    public Color GetColor => (_graphic ??= Node.Get<Visual>())?.Color ?? Color.Clear;
}
