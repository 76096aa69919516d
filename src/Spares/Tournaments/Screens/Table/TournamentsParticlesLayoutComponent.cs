/*
 * Copies one of three authored pairs of offset and scale to the box. This happens on waking and
 * again after each change of orientation, because tablets have separate values for landscape.
 */
using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>Sets position and size of the leaderboard's particles for each device and orientation.</summary>
public sealed class TournamentsParticlesLayoutComponent : DeviceSpecificComponent
{
    [Authored]
    private Vector2 _phonePosition = new(0, -21);

    [Authored]
    private Vector2 _phoneScale = Vector2.One;

    [Authored]
    private Vector2 _tabletPosition = new(0, -32);

    [Authored]
    private Vector2 _tabletScale = new(1.4f, 1.5f);

    [Authored]
    private Vector2 _tabletLandscapePosition = new(0, -32);

    [Authored]
    private Vector2 _tabletLandscapeScale = new(1.25f, 1.3f);

    protected override void OnAwake() => LayOut();

    protected override void OnOrientationChanged(KivoScreenOrientation orientation) => LayOut();

    /// <summary>
    /// Orientation matters only on tablets: with the default values, turning one to landscape
    /// changes the scale from (1.4, 1.5) to (1.25, 1.3), while a phone keeps its pair.
    /// </summary>
    private void LayOut() =>
        (Box.Offset, Box.Scale) =
            !ScreenUtils.IsTablet ? (_phonePosition, _phoneScale)
            : ScreenUtils.IsLandscape ? (_tabletLandscapePosition, _tabletLandscapeScale)
            : (_tabletPosition, _tabletScale);
}
