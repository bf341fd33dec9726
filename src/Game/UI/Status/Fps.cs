/*
 * Shows a frame rate that is averaged over periods of m_Timer seconds. Each update first looks for
 * the toggle, then counts the frame if the display is active. Real time is used.
 */
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Status;

/// <summary>Counts the frames. F1, or six fingers at once, shows and hides it.</summary>
public sealed class Fps : TQBehaviour
{
    const int c_Fingers = 5;

    [Setting] bool m_Active = true;
    [Setting] float m_Timer = 0.5f;
    Text m_Text = null!;
    float m_Time;
    int m_FrameCount, m_LastFingerCount;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Text = Get<Text>()!;
        if (m_Text.IsValid("m_Text")) m_Text.Value = "";
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Text == null) return;
        var devices = World.Get<InputDevices>();
        int fingers = devices.Fingers.Count;
        // Only the step past five fingers toggles: 5 to 6 does, 6 held or 6 to 7 does not.
        if (devices.WentDown(EKey.F1) || fingers > c_Fingers && m_LastFingerCount <= c_Fingers)
        {
            m_Active = !m_Active;
            m_Text.Value = "";
        }
        m_LastFingerCount = fingers;
        if (m_Active) Count();
    }

    void Count()
    {
        m_FrameCount++;
        m_Time += World.Clock.RealDelta;
        // A period of zero or less shows nothing and never reaches the division below.
        if (m_Time < m_Timer || m_Timer <= 0) return;
        // After a frame longer than the period nothing more was counted.
        m_Text.Value = $"{(m_Time < 2 * m_Timer ? m_FrameCount / m_Timer : 0):0} Fps";
        m_FrameCount = 0;
        // Keeps the overshoot for the next period: 0.6 of 0.5 seconds leaves 0.1.
        m_Time %= m_Timer;
    }
}
