using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A value for each of two camera sizes. Others lie on the line through both, also beyond them.</summary>
public struct LerpParams
{
    [Authored] public float ReferenceCameraSizeA, ReferenceValueA, ReferenceCameraSizeB, ReferenceValueB;

    /// <summary>Two equal sizes make no line: the first value holds for all.</summary>
    public readonly float ValueAt(float cameraSize) => ReferenceCameraSizeA == ReferenceCameraSizeB ? ReferenceValueA
        : ReferenceValueA + (cameraSize - ReferenceCameraSizeA) / (ReferenceCameraSizeB - ReferenceCameraSizeA) * (ReferenceValueB - ReferenceValueA);
}

/// <summary>What of one effect follows the camera, and what the device.</summary>
public struct ParticleSystemLifetimeLerpParams
{
    [Authored] public Particles ParticleSystem;
    [Authored] public bool SetLifeTime, SetGravity, SetShapeScale;
    [Authored] public LerpParams LifetimeLerpParams;
    [Authored] public float GravityRefValue;
    [Authored] public Vector2 PhoneShapeScale, TabletShapeScale;
}

/// <summary>Makes an effect look the same whatever part of the world the camera shows.</summary>
[PackSafe]
public sealed class ParticleSystemScaleSetter : Component
{
    private static readonly Vector2 _aboveScreen = new(0.5f, 1.1f);

    [Authored] private Node? _rootTransformForScale;
    [Authored] private LerpParams _scaleParams;
    [Authored] private ParticleSystemLifetimeLerpParams[] _particleSystems = [];

    public IEnumerable<Particles> ParticleSystems => _particleSystems.Select(entry => entry.ParticleSystem);

    /// <summary>
    /// Lets a copy of this effect fall from above the screen, drawn where <paramref name="parent"/> is. It falls once, also where the
    /// player leaves the window and comes back to it.
    /// </summary>
    /// <param name="spared">What it leaves free.</param>
    public ParticleSystemScaleSetter PlayFallingCopy(Node parent, params Box[] spared)
    {
        var effect = this.Copy();
        foreach (var particles in effect.ParticleSystems) (particles.AvoidedBoxes, particles.PlaysAtOnce) = (spared, false);
        effect.Setup(World.Camera.Size);
        effect.Node.WorldPosition = World.Camera.FromView(_aboveScreen);
        effect.Node.SetParent(parent, keepPlace: true);
        foreach (var particles in effect.ParticleSystems) particles.Play();
        return effect;
    }

    public void Setup(float cameraSize)
    {
        var scale = _scaleParams.ValueAt(cameraSize);
        if (_rootTransformForScale is not null) _rootTransformForScale.Scale = new(scale);
        foreach (var entry in _particleSystems)
        {
            if (entry.ParticleSystem is null) continue;
            if (entry.SetLifeTime) entry.ParticleSystem.Lifetime = entry.LifetimeLerpParams.ValueAt(cameraSize);
            if (entry.SetGravity) entry.ParticleSystem.Gravity = entry.GravityRefValue * scale;
            if (entry.SetShapeScale) entry.ParticleSystem.Spread = ScreenUtils.IsTablet ? entry.TabletShapeScale : entry.PhoneShapeScale;
        }
    }
}
