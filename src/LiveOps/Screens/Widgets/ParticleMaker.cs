using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>Shows an effect for a while and costs nothing in between.</summary>
[PackSafe]
public sealed class ParticleMaker : Component
{
    /// <summary>What is switched on only while the effect plays.</summary>
    [Authored] private Node _targetCameraRoot = null!;
    [Authored] private Particles _particleSystem = null!;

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

    /// <summary>Until the last particle has gone.</summary>
    public void RenderForSecondsFromParticles(bool isRealtime) => RenderForSeconds(_particleSystem.Duration + _particleSystem.Lifetime, isRealtime);
}
