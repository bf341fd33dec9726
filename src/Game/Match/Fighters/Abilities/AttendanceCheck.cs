using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.Abilities;

/// <summary>
/// On the host: for how long of the fight an avatar's player was there. He may hide or think for a while; whoever wants nothing
/// for longer than that is away, until his next step, stroke or call. Nothing counts while the avatar lies on the ground.
/// </summary>
[AbilityOf<VoduzNetworker>(EAbilityPlace.Host)]
sealed class AttendanceCheck : TQObject
{
    /// <summary>Seconds.</summary>
    const float c_LongestThought = 10;

    readonly VoduzNetworker m_Avatar;
    float m_SinceOrder;

    public AttendanceCheck(VoduzNetworker avatar)
    {
        m_Avatar = avatar;
        avatar.OnMoveInput += _ => m_SinceOrder = 0;
        avatar.OnActionTargeting += _ => m_SinceOrder = 0;
        avatar.OnActionInput += _ => m_SinceOrder = 0;
        avatar.OnBuddyInput += _ => m_SinceOrder = 0;
    }

    public override void Update()
    {
        base.Update();
        if (m_Avatar.Killed || !m_Avatar.MayAct) return;
        m_SinceOrder += World.Clock.Delta;
        m_Avatar.PerformanceTracker?.AddAttendance(World.Clock.Delta, isAway: m_SinceOrder > c_LongestThought);
    }
}
