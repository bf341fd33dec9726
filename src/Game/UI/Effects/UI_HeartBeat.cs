/*
 * Waits, then lets a HeartBeat component beat and turns its values into a scale. OnCreate makes
 * that component, so it must run before a beat is stopped or its loop set. OnUpdate counts the
 * wait down in real time and starts the beat, whose values go to SetHeartBeatValue; this scales
 * the object, tells OnUpdateLocalScale, or both. Disabling cuts the beat short, and enabling may
 * begin the wait again.
 */
using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Effects;

/// <summary>Lets a control that waits for the player pulse like a heart. A button that does not answer stays still.</summary>
public sealed class UI_HeartBeat : TQBehaviour
{
    const float c_CycleTime = 1, c_RestOfCycle = 0.5f, c_Approach = 0.07f, c_Idle = -1;

    [Setting] Button? m_Button;
    [Setting] float m_TimeBeforeHeartBeat = 2;
    [Setting] float m_HeartBeatAmplitude = 0.1f;
    [Setting] float m_PauseBetweenCycles = 0.3f;
    [Setting] int m_Loop = -1;
    [Setting] bool m_AutoRestart = true;

    HeartBeat m_HeartBeat = null!;
    Vector3 m_StartScale = Vector3.One;
    float m_CurrentBoostAmplitudeCoef = 1, m_WantedBoostAmplitudeCoef = 1;
    /// <summary>
    /// Seconds left before the first beat. Below 0 nothing is counted, so c_Idle means that no
    /// start is due.
    /// </summary>
    float m_TimeBeforeHeartBeatInternal = c_Idle;

    /// <summary>Gets the scale in each frame of a beat.</summary>
    [NotSetting] public Action<float>? OnUpdateLocalScale { get; set; }

    /// <summary>Scales the object itself.</summary>
    public bool ApplyScaleOnTransform { get; set; }

    /// <param name="loop">Beats after the first one; -1 for ever.</param>
    public void SetLoop(int loop) => m_Loop = m_HeartBeat.Loop = loop;

    /// <summary>
    /// Replaces the setting too, so later restarts wait as long. A negative delay starts nothing.
    /// </summary>
    public void StartHeartBeat(float delay) => m_TimeBeforeHeartBeat = m_TimeBeforeHeartBeatInternal = delay;

    /// <summary>Ends with the present beat.</summary>
    public void StopHeartBeat()
    {
        if (m_HeartBeat.TQActive) m_HeartBeat.Loop = 0;
    }

    /// <summary>Grows or shrinks the pulses smoothly towards so many times their size.</summary>
    public void BoostAmplitude(float coef) => m_WantedBoostAmplitudeCoef = coef;

    public void SetHeartBeatValue(float value)
    {
        // Closes 7% of the gap with each call, however long the frame: from 1 towards 2 it goes to
        // 1.07, then 1.1351.
        m_CurrentBoostAmplitudeCoef += (m_WantedBoostAmplitudeCoef - m_CurrentBoostAmplitudeCoef) * c_Approach;
        float scale = m_HeartBeatAmplitude * m_CurrentBoostAmplitudeCoef * value + 1;
        if (ApplyScaleOnTransform) Object.LocalScale = m_StartScale * scale;
        OnUpdateLocalScale?.Invoke(scale);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_StartScale = Object.LocalScale;
        if (m_Button == null) m_Button = Get<Button>();
        m_TimeBeforeHeartBeatInternal = m_TimeBeforeHeartBeat;
        m_HeartBeat = ComponentContainer.AddTQComponent<HeartBeat>();
        m_HeartBeat.Loop = m_Loop;
        m_HeartBeat.SetValue = SetHeartBeatValue;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // A disabled button holds the countdown where it is, and it goes on once the button is
        // enabled. A missing or destroyed button holds nothing up.
        if (m_TimeBeforeHeartBeatInternal < 0 || m_Button is { } button && button && !button.EnabledInHierarchy) return;
        m_TimeBeforeHeartBeatInternal -= World.Clock.RealDelta;
        if (m_TimeBeforeHeartBeatInternal > 0 || m_HeartBeat.TQActive) return;
        m_TimeBeforeHeartBeatInternal = c_Idle;
        // StopHeartBeat leaves 0 in the component, so the wanted number is set again for each run.
        m_HeartBeat.Loop = m_Loop;
        m_HeartBeat.StartHeartBeat(c_CycleTime, c_RestOfCycle, m_PauseBetweenCycles, EDeltaTime.Unscaled);
    }

    protected override void OnEnabled()
    {
        if (m_AutoRestart && !m_HeartBeat.TQActive) m_TimeBeforeHeartBeatInternal = m_TimeBeforeHeartBeat;
    }

    protected override void OnDisabled()
    {
        if (!m_HeartBeat.TQActive) return;
        m_HeartBeat.StopBeat(immediate: true, callOnEnd: false);
        // The beat may have been cut in the middle of a pulse, so the first size is put back here.
        if (ApplyScaleOnTransform) Object.LocalScale = m_StartScale;
    }
}
