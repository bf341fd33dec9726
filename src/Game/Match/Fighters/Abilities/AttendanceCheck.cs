using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.Abilities;

/// <summary>
/// On the host: for how long of the fight an avatar's player was there. He may hide or think for a while; whoever does nothing for longer
/// than that is away, until he goes some way, hurts somebody or gets a crystal, by himself or by his buddies. Nothing counts while the
/// avatar lies on the ground.
/// </summary>
[AbilityOf<VoduzNetworker>(EAbilityPlace.Host)]
sealed class AttendanceCheck : TQObject
{
    /// <summary>Seconds, and units.</summary>
    const float c_LongestThought = 10, c_Way = 2;

    readonly VoduzNetworker m_Avatar;
    Vector3 m_Place;
    float m_SinceDeed, m_Way, m_Deeds;
    bool m_Walks;

    public AttendanceCheck(VoduzNetworker avatar)
    {
        m_Avatar = avatar;
        avatar.OnMoveInput += _ => m_Walks = true;
    }

    public override void Update()
    {
        base.Update();
        if (m_Avatar.Killed || !m_Avatar.MayAct || m_Avatar.PerformanceTracker is not { } tracker) return;
        // Others may push him about.
        if (m_Walks) m_Way += Vector3.Distance(m_Avatar.Object.Position, m_Place);
        (m_Place, m_Walks) = (m_Avatar.Object.Position, false);
        float deeds = tracker.Get(EPTStat.DamageDealt) + tracker.Get(EPTStat.CrystalsGainedFromAllSources);
        if (m_Way > c_Way || deeds != m_Deeds) (m_Way, m_Deeds, m_SinceDeed) = (0, deeds, 0);
        m_SinceDeed += World.Clock.Delta;
        tracker.AddAttendance(World.Clock.Delta, isAway: m_SinceDeed > c_LongestThought);
    }
}
