/*
 * Counts the seconds a character stands still on the ground and sets the SpecialIdle trigger once
 * a random delay of 5 to 10 seconds is reached. OnStart finds the navigator and the animator;
 * OnUpdate adds up the time, sets it back to 0 on movement, and fires. Stop only pauses the count,
 * so Resume goes on from where it was.
 */
using PawBrawl.Engine.Animation;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Fighters;

/// <summary>Somebody who stands around for a while does something of his own now and then.</summary>
public sealed class SpecialIdle : TQBehaviour
{
    const float c_SpecialIdleMinDelay = 5, c_SpecialIdleMaxDelay = 10, c_Breather = -2;
    const string c_SpecialIdleAnim = "SpecialIdle";

    Navigator? m_Navigator;
    Animator? m_Animator;
    float m_IdleDuration, m_NextSpecialIdleDelay;
    bool m_IsPlaying = true;

    public void Stop() => m_IsPlaying = false;
    public void Resume() => m_IsPlaying = true;
    public void SetNextSpecialIdleDelay() => m_NextSpecialIdleDelay = c_SpecialIdleMinDelay + Lehmer.FloatValue * (c_SpecialIdleMaxDelay - c_SpecialIdleMinDelay);

    protected override void OnStart()
    {
        base.OnStart();
        if (Object.GetAbove<VoduzManager>() is { } avatar) m_Navigator = avatar.Navigator;
        else if (Object.GetAbove<BuddyManager>() is { } buddy) m_Navigator = buddy.Navigator;
        m_Animator = Object.GetBelow<Animator>();
        SetNextSpecialIdleDelay();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_IsPlaying) return;
        // Without a navigator there is nothing to tell movement by, so the character counts as
        // standing.
        if (m_Navigator != null && (m_Navigator.IsMoving() || !m_Navigator.IsGrounded()))
        {
            m_IdleDuration = 0;
            return;
        }
        m_IdleDuration += World.Clock.Delta;
        if (m_IdleDuration < m_NextSpecialIdleDelay) return;
        if (m_Navigator?.NetworkAnimator is { } networked && networked != null) networked.SetTrigger(c_SpecialIdleAnim);
        else m_Animator.Live()?.SetTrigger(c_SpecialIdleAnim);
        // Counting starts again below zero: with a next delay of 7, the gesture comes 9 seconds
        // after this one.
        m_IdleDuration = c_Breather;
        SetNextSpecialIdleDelay();
    }
}
