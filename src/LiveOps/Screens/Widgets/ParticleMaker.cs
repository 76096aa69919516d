using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// Shows a particle effect for a limited time. Its nodes are inactive otherwise, so that they cost no time.
/// </summary>
[PackSafe]
public sealed class ParticleMaker : Component
{
    /// <summary>The node that is active only during the effect.</summary>
    [Authored]
    private Node _targetCameraRoot = null!;

    [Authored]
    private Particles _particleSystem = null!;

    public void StartRender()
    {
        _targetCameraRoot.Active = true;
        _particleSystem.Play();
    }

    public void StopRender() => _targetCameraRoot.Active = false;

    public void RenderForSeconds(float seconds, bool isRealtime)
    {
        StartRender();
        StopRoutines();
        this.LiveOpsInvokeDelay(StopRender, seconds, isRealtime);
    }

    /// <summary>Shows the effect until its last particle has disappeared.</summary>
    public void RenderForSecondsFromParticles(bool isRealtime) =>
        RenderForSeconds(_particleSystem.Duration + _particleSystem.Lifetime, isRealtime);
}
