/*
 * Brings the avatar to a spot two units before the creature and sends the capture on to the game,
 * or to BuddyTouched for a creature that cannot be caught. Enter fixes the spot once; then
 * MS_VoduzCome walks, MS_UncompressibleTime holds back the first approach, and
 * MS_PrepareToStartQTE gives the net time to rise. All waits count RealDelta, so the half time
 * scale does not stretch them.
 */
using System.Numerics;
using PawBrawl.Match.Walking;

namespace PawBrawl.Modes.ActionWorld.Capture.States;

/// <summary>The avatar walks up to the creature and raises the net.</summary>
public sealed class CaptureStateVoduzCome(Capture capture) : CaptureState(capture, ECaptureState.VoduzCome)
{
    const float c_AnimationArmingTime = 0.3f, c_DistanceFromVoduz = 2, c_UncompressibleTime = 0.7f, c_TimeScale = 0.5f, c_Above = 2, c_Below = 4;

    /// <summary>Real seconds after which whatever stands in the way does so no longer.</summary>
    const float c_LongestWay = 4;

    Vector3 m_VoduzReachPosition;
    float m_WaitAndStartQTE, m_Time;
    /// <summary>
    /// True only until the first Exit; later approaches are not held to the shortest time or the
    /// exact distance.
    /// </summary>
    bool m_FirstTime = true;

    public override void Enter()
    {
        base.Enter();
        m_Time = 0;
        Capture.SetTimeScale(c_TimeScale, immediate: false);
        SetVoduzDestination();
        MicroState = MS_VoduzCome;
    }

    public override void Exit()
    {
        base.Exit();
        m_FirstTime = false;
        Voduz.Live()?.Navigator.StopMoving(stopVelocity: false, turnKinematic: false);
    }

    public override void Update()
    {
        m_Time += RealDelta;
        FaceVoduz();
        base.Update();
    }

    /// <summary>In front of the creature, on the ground.</summary>
    void SetVoduzDestination()
    {
        Vector3 buddy = Buddy.Object.Position, voduz = Voduz.Object.Position;
        // Measured level with the avatar: with him at x = 0 and the creature at x = 10 the spot is
        // x = 8.
        m_VoduzReachPosition = buddy with { Y = voduz.Y } - c_DistanceFromVoduz * (buddy - voduz).NoY().NormalizedSafe();
        // Searches from 2 above the spot to 2 below it; without a hit the avatar's height stays.
        if (Cast.Down(m_VoduzReachPosition.Up(c_Above), c_Below, AWMask.FlyOver, out var ground)) m_VoduzReachPosition = ground.Point;
    }

    void MS_VoduzCome()
    {
        var way = (Buddy.Object.Position - Voduz.Object.Position).NoY();
        float distance = way.Length(), wanted = (Buddy.Object.Position - m_VoduzReachPosition).NoY().Length();
        if (distance > wanted && m_Time < c_LongestWay)
        {
            Voduz.Navigator.SetMoveControl(way.NormalizedSafe().XZ(), cinematicMove: true);
            return;
        }
        // Too far here means that the 4 seconds ran out, so he is set on the spot. Too near is put
        // right only on the first approach; later he stays where he stands.
        if (distance < wanted && m_FirstTime || distance > wanted) Voduz.Navigator.RigidBody.Teleport(m_VoduzReachPosition);
        Voduz.Navigator.StopMoving(stopVelocity: false, turnKinematic: false);
        Voduz.Navigator.RigidBody.Face(way);
        MicroState = MS_UncompressibleTime;
    }

    void MS_UncompressibleTime()
    {
        if (m_FirstTime && m_Time <= c_UncompressibleTime) return;
        Capture.SetTimeScale(c_TimeScale, immediate: true);
        Voduz.Animator.Live()?.SetBool(c_Swing, true);
        m_WaitAndStartQTE = c_AnimationArmingTime;
        MicroState = MS_PrepareToStartQTE;
    }

    /// <summary>No game is played for one that the net cannot hold.</summary>
    void MS_PrepareToStartQTE()
    {
        m_WaitAndStartQTE -= RealDelta;
        // An impossible capture does not wait for the 0.3 seconds.
        if (m_WaitAndStartQTE >= 0 && !Capture.IsImpossible) return;
        Voduz.Animator.Live()?.SetBool(c_Swing, false);
        GoTo(Capture.IsImpossible ? ECaptureState.BuddyTouched : ECaptureState.QTE);
    }
}
