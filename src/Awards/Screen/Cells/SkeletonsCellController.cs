using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>What stands in for an award's picture.</summary>
public enum StubCellState
{
    None = -1,
    /// <summary>Nothing: the picture is there.</summary>
    Off = 0,
    Loading = 1,
    /// <summary>It cannot be had.</summary>
    NoWifi = 2,
}

/// <summary>Shapes in place of picture and texts. A light passes over them for as long as the picture is on its way.</summary>
public sealed class SkeletonsCellController : Component
{
    private const float DelayPerColumn = 0.1f;

    [Authored] private Node _noWifiIcon = null!;
    [Authored] private Box _picture = null!;
    [Authored] private PassingLight[] _skeletons = [];

    public void SetLayout(Vector2 pictureSize, int column)
    {
        _picture.ExtraSize = pictureSize;
        foreach (var skeleton in _skeletons) skeleton.Delay = column * DelayPerColumn;
    }

    public void SetState(StubCellState state)
    {
        Node.Active = state is StubCellState.Loading or StubCellState.NoWifi;
        _noWifiIcon.Active = state == StubCellState.NoWifi;
        foreach (var skeleton in _skeletons) skeleton.IsPassing = state == StubCellState.Loading;
    }
}
