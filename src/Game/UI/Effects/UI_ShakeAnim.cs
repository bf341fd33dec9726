using System.Numerics;
using PawBrawl.UI.Helpers;

namespace PawBrawl.UI.Effects;

/// <summary>Shakes an element about its place for a while, in real time.</summary>
public sealed class UI_ShakeAnim : TQBehaviour
{
    [Setting] float m_Shakiness;
    [Setting] float m_SpeedRot;
    [Setting] float m_Duration;
    [Setting] float m_MovementIntensity = 1;
    [Setting] float m_RotationIntensity = 1;
    [Setting] bool m_IsMoving;
    [Setting] bool m_IsRotating;
    [Setting] bool m_FetchPosition;
    [Setting] bool m_FetchRotation;

    bool m_IsPlaying;
    float m_SinTimer, m_Timer;
    Quaternion m_StartLocalRotation;
    Vector3 m_Euler;
    Vector2 m_StartLocalPosition;
    Routine? m_DelayRoutine;
    Action? m_OnEnd;

    /// <param name="delay">Seconds; a later call takes the place of one that still waits.</param>
    public void Play(float delay = 0)
    {
        // Only while it rests: in the middle of a shake it would take a shifted place for its own.
        if (m_FetchPosition && !m_IsPlaying) FetchPosition();
        if (m_FetchRotation && !m_IsPlaying) m_StartLocalRotation = Object.LocalRotation;
        CoroutineManager.StopCoroutine(m_DelayRoutine);
        m_DelayRoutine = null;
        if (delay > 0)
        {
            m_DelayRoutine = CoroutineManager.Delay(delay, () => Play(), this);
            return;
        }
        m_IsPlaying = true;
        m_SinTimer = m_Timer = 0;
    }

    /// <param name="shakiness">Below 0 keeps the one before.</param>
    public void Play(float duration, float shakiness = -1, float delay = 0, Action? onEnd = null)
    {
        (m_OnEnd, m_Duration) = (onEnd, duration);
        if (shakiness >= 0) m_Shakiness = shakiness;
        Play(delay);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FetchPosition();
        m_StartLocalRotation = Object.LocalRotation;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_IsPlaying) return;
        if (m_Timer >= m_Duration)
        {
            End();
            return;
        }
        if (m_IsMoving) Object.LocalPosition = new(m_StartLocalPosition + RandomPoints.InDisc() * m_Shakiness * m_MovementIntensity, 0);
        if (m_IsRotating)
        {
            Object.LocalAngles = m_Euler;
            m_Euler.Z = MathF.Sin(m_SinTimer) * m_Shakiness * m_RotationIntensity;
            m_SinTimer += World.Clock.RealDelta * m_SpeedRot;
        }
        m_Timer += World.Clock.RealDelta;
    }

    protected override void OnDisabled()
    {
        if (m_IsPlaying) End();
    }

    /// <summary>At rest before it tells, so that whoever hears may shake it again.</summary>
    void End()
    {
        m_IsPlaying = false;
        Object.LocalPosition = new(m_StartLocalPosition, 0);
        Object.LocalRotation = m_StartLocalRotation;
        m_OnEnd?.Invoke();
    }

    void FetchPosition() => m_StartLocalPosition = Object.LocalPosition.XY();
}
