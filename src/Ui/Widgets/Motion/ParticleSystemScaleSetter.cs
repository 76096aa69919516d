using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Values for two camera sizes. The value for any other size is interpolated or extrapolated.</summary>
public struct LerpParams
{
    [Authored]
    public float ReferenceCameraSizeA;

    [Authored]
    public float ReferenceValueA;

    [Authored]
    public float ReferenceCameraSizeB;

    [Authored]
    public float ReferenceValueB;

    /// <summary>
    /// Returns the value for a camera size. If both reference sizes are equal, returns the first value.
    /// </summary>
    public readonly float ValueAt(float cameraSize) =>
        ReferenceCameraSizeA == ReferenceCameraSizeB
            ? ReferenceValueA
            : ReferenceValueA
                + (cameraSize - ReferenceCameraSizeA)
                    / (ReferenceCameraSizeB - ReferenceCameraSizeA)
                    * (ReferenceValueB - ReferenceValueA);
}

/// <summary>Settings of a particle system that depend on the camera size or on the device.</summary>
public struct ParticleSystemLifetimeLerpParams
{
    [Authored]
    public Particles ParticleSystem;

    [Authored]
    public bool SetLifeTime;

    [Authored]
    public bool SetGravity;

    [Authored]
    public bool SetShapeScale;

    [Authored]
    public LerpParams LifetimeLerpParams;

    [Authored]
    public float GravityRefValue;

    [Authored]
    public Vector2 PhoneShapeScale;

    [Authored]
    public Vector2 TabletShapeScale;
}

/// <summary>Scales an effect so that it looks the same for every camera size.</summary>
[PackSafe]
public sealed class ParticleSystemScaleSetter : Component
{
    private static readonly Vector2 _aboveScreen = new(0.5f, 1.1f);

    [Authored]
    private Node? _rootTransformForScale;

    [Authored]
    private LerpParams _scaleParams;

    [Authored]
    private ParticleSystemLifetimeLerpParams[] _particleSystems = [];

    public IEnumerable<Particles> ParticleSystems => _particleSystems.Select(entry => entry.ParticleSystem);

    /// <summary>
    /// Plays a copy of this effect once, falling from above the screen. Everything that covers <paramref
    /// name="parent"/> also covers the effect.
    /// </summary>
    /// <param name="spared">Boxes that the particles do not cover.</param>
    public ParticleSystemScaleSetter PlayFallingCopy(Node parent, params Box[] spared)
    {
        var effect = this.Copy();
        foreach (var particles in effect.ParticleSystems)
        {
            particles.AvoidedBoxes = spared;
            particles.PlaysAtOnce = false;
        }
        effect.Setup(World.Camera.HalfHeight);
        effect.Node.WorldPosition = World.Camera.FromViewFraction(_aboveScreen);
        effect.Node.SetParent(parent, keepPlace: true);
        foreach (var particles in effect.ParticleSystems)
            particles.Play();
        return effect;
    }

    public void Setup(float cameraSize)
    {
        var scale = _scaleParams.ValueAt(cameraSize);
        if (_rootTransformForScale is not null)
            _rootTransformForScale.Scale = new(scale);
        foreach (var entry in _particleSystems)
        {
            if (entry.ParticleSystem is null)
                continue;
            if (entry.SetLifeTime)
                entry.ParticleSystem.Lifetime = entry.LifetimeLerpParams.ValueAt(cameraSize);
            if (entry.SetGravity)
                entry.ParticleSystem.Gravity = entry.GravityRefValue * scale;
            if (entry.SetShapeScale)
                entry.ParticleSystem.Spread = ScreenUtils.IsTablet ? entry.TabletShapeScale : entry.PhoneShapeScale;
        }
    }
}
