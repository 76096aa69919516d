using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>State of the placeholder for an award's picture.</summary>
public enum StubCellState
{
    None = -1,

    /// <summary>The placeholder is hidden, because the picture is loaded.</summary>
    Off = 0,
    Loading = 1,

    /// <summary>The picture cannot be loaded.</summary>
    NoWifi = 2,
}

/// <summary>
/// Grey shapes in place of an award's picture and texts. A light passes over them while the picture is loading.
/// </summary>
public sealed class SkeletonsCellController : Component
{
    private const float DelayPerColumn = 0.1f;

    [Authored]
    private Node _noWifiIcon = null!;

    [Authored]
    private Box _picture = null!;

    [Authored]
    private PassingLight[] _skeletons = [];

    public void SetLayout(Vector2 pictureSize, int column)
    {
        _picture.ExtraSize = pictureSize;
        foreach (var skeleton in _skeletons)
            skeleton.Delay = column * DelayPerColumn;
    }

    public void SetState(StubCellState state)
    {
        Node.Active = state is StubCellState.Loading or StubCellState.NoWifi;
        _noWifiIcon.Active = state == StubCellState.NoWifi;
        foreach (var skeleton in _skeletons)
            skeleton.IsPassing = state == StubCellState.Loading;
    }
}
