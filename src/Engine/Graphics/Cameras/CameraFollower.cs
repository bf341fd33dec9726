namespace PawBrawl.Engine.Graphics.Cameras;

/// <summary>A way in which a virtual camera follows its target.</summary>
public abstract class CameraFollower : Component
{
    bool m_Snap = true;

    public void Snap() => m_Snap = true;

    internal void Move(VirtualCamera camera, float seconds)
    {
        Move(camera, seconds, m_Snap);
        m_Snap = false;
    }

    protected abstract void Move(VirtualCamera camera, float seconds, bool snap);

    /// <summary>The part of a gap that closes in a step when 99 % of it close in <paramref name="damping"/> seconds.</summary>
    protected static float Closed(float damping, float seconds) => damping <= 0 ? 1 : 1 - MathF.Exp(-4.6f * seconds / damping);
}
