/*
 * Lets the creature run from the avatar while the camera swings 60 degrees round, then goes on to
 * VoduzCome. Enter fixes the camera's target and sets m_TimeTravel to zero; FindPositionToFlee
 * then picks between BuddyFlee and BuddyCanNotFlee, which both read that clock. The camera is
 * moved in LateUpdate, apart from these steps, and so turns whether the creature runs or not.
 */
using System.Numerics;

namespace PawBrawl.Modes.ActionWorld.Capture.States;

/// <summary>The creature runs a few steps, and the camera turns about the two.</summary>
public sealed class CaptureStateBuddyReact(Capture capture) : CaptureState(capture, ECaptureState.BuddyReact)
{
    const float c_DistanceToFlee = 2, c_AngleFleePoints = 30, c_ZeroEnought = 0.1f, c_MaxTimeTravel = 2, c_Arrived = 0.5f;
    const float c_CameraRotationAngle = 60, c_CameraSmoothTime = 1.2f, c_MaxRotationSpeed = 40;
    const int c_PotentialFleePositionCount = 5;

    Vector3 m_FleePosition;
    float m_TargetCameraAngle, m_TimeTravel;
    int m_AlternateAngle = 1;

    public override void Enter()
    {
        base.Enter();
        (m_TargetCameraAngle, m_TimeTravel) = (Capture.CameraAngle + c_CameraRotationAngle, 0);
        MicroState = FindPositionToFlee;
    }

    public override void Exit()
    {
        base.Exit();
        Buddy.Live()?.IA?.Move.Stop(stopVelocity: false);
        Capture.FocusCameraOnCenter();
    }

    public override void Update()
    {
        m_TimeTravel += World.Clock.Delta;
        base.Update();
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        ChangeCameraPointOfView();
    }

    /// <summary>Starts fast and comes to rest at the new view.</summary>
    void ChangeCameraPointOfView()
    {
        float way = m_TargetCameraAngle - Capture.CameraAngle;
        // Brings the way into the range from -180 to 180, so that the camera takes the shorter
        // side: 350 becomes -10, and -350 becomes 10.
        way -= MathF.Floor(way / 360) * 360;
        if (way > 180) way -= 360;
        float omega = 2 / c_CameraSmoothTime, x = omega * World.Clock.Delta, limit = c_MaxRotationSpeed * c_CameraSmoothTime;
        // The step is a share of the way left, so it shrinks towards the target. The way counts
        // for at most 48 degrees (40 times 1.2), and the divisor keeps the step down on long
        // frames.
        Capture.CameraAngle += omega * omega * Math.Clamp(way, -limit, limit) * World.Clock.Delta / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    }

    /// <summary>Where it can go nowhere it stays; the avatar comes all the same.</summary>
    void FindPositionToFlee()
    {
        // Array.Find gives the first position that can be reached, so their order is their rank.
        // With none it gives the zero vector, which the length test catches.
        if (Array.Find(GeneratePositions(), Buddy.Navigator.CanGoToPosition) is var found && found.Length() <= c_ZeroEnought || Buddy.IA == null)
        {
            MicroState = BuddyCanNotFlee;
            return;
        }
        // In the air it keeps its own height.
        m_FleePosition = Buddy.Navigator.IsInTheAir() ? found with { Y = Buddy.Object.Position.Y } : found;
        Buddy.IA.Move.FollowP0(m_FleePosition, c_ZeroEnought);
        MicroState = BuddyFlee;
    }

    /// <summary>Straight away from the avatar first, then ever more to the sides, which take turns.</summary>
    Vector3[] GeneratePositions()
    {
        Vector3 buddy = Buddy.Object.Position, way = Voduz.Object.Position - buddy;
        var towards = (way.Length() < c_ZeroEnought ? Voduz.Object.Forward : way).NormalizedSafe();
        var positions = new Vector3[c_PotentialFleePositionCount];
        for (int i = 0; i < positions.Length; i++)
        {
            // The angles run 0, -30, 30, -60, 60. Five changes of sign are an odd number, so the
            // next call begins with the other side: 0, 30, -30, 60, -60.
            float angle = m_AlternateAngle * ((i + 1) / 2) * c_AngleFleePoints;
            m_AlternateAngle = -m_AlternateAngle;
            positions[i] = buddy - Vector3.Transform(c_DistanceToFlee * towards, Angles.ToRotation(0, angle, 0));
        }
        return positions;
    }

    void BuddyFlee()
    {
        // The time limit frees a creature that is held up on its way.
        if (Vector3.Distance(Buddy.Object.Position, m_FleePosition) < c_Arrived || m_TimeTravel > c_MaxTimeTravel) GoTo(ECaptureState.VoduzCome);
    }

    void BuddyCanNotFlee()
    {
        if (m_TimeTravel > c_CameraSmoothTime) GoTo(ECaptureState.VoduzCome);
    }
}
