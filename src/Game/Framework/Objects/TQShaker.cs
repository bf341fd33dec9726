using System.Numerics;

namespace PawBrawl.Framework.Objects;

/// <summary>
/// A shaking offset that settles back to zero: very short moves between random points at the amplitude's distance. The owner
/// reads <see cref="Offset"/> each frame. Waits for its first user; <c>CameraManager.Shake</c> shakes the picture.
/// </summary>
public class TQShaker : TQObject
{
    const float c_SettleTime = 0.15f;

    TQTimer m_OverallTimer = null!;
    TQTimer m_ShakeTimer = null!;
    Vector3 m_LastPosition;
    Vector3 m_Destination;
    bool m_Stop;
    bool m_Ended;
    float m_Amplitude = 0.2f;

    public Vector3 Offset { get; private set; }

    /// <summary>Called once, when the next shake has settled, and then forgotten.</summary>
    public Action? OnShakeEnd { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        m_OverallTimer = AddTQComponent<TQTimer>();
        m_OverallTimer.OnEnd = () => m_Stop = true;
        m_OverallTimer.StartTimer();
        m_ShakeTimer = AddTQComponent<TQTimer>();
        m_ShakeTimer.SetValue = v => Offset = Vector3.Lerp(m_LastPosition, m_Destination, Math.Clamp(v, 0, 1));
        m_ShakeTimer.OnEnd = NextLeg;
        m_ShakeTimer.StartTimer();
    }

    public void Shake(float time = 0.3f, float amplitude = 0.2f)
    {
        if (m_OverallTimer.TQActive) m_OverallTimer.StopTimer(callOnEnd: false);
        if (m_ShakeTimer.TQActive) m_ShakeTimer.StopTimer(callOnEnd: false);
        m_Stop = m_Ended = false;
        m_Amplitude = amplitude;
        m_OverallTimer.StartTimer(time);
        NextLeg();
    }

    void NextLeg()
    {
        if (m_Ended)
        {
            var end = OnShakeEnd;
            OnShakeEnd = null;
            end?.Invoke();
            return;
        }
        m_LastPosition = m_Destination;
        m_Destination = m_Stop ? Vector3.Zero : RandomDirection() * m_Amplitude;
        m_Ended = m_Stop;
        m_ShakeTimer.StartTimer(m_Stop ? c_SettleTime : 0.005f + Lehmer.FloatValue * 0.015f, ETimerStyle.Square);
    }

    static Vector3 RandomDirection()
    {
        float y = Lehmer.FloatValue * 2 - 1;
        float around = Lehmer.FloatValue * 2 * MathF.PI;
        float flat = MathF.Sqrt(1 - y * y);
        return new Vector3(flat * MathF.Cos(around), y, flat * MathF.Sin(around));
    }
}
