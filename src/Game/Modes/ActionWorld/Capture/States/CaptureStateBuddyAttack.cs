using PawBrawl.Engine.Physics;

namespace PawBrawl.Modes.ActionWorld.Capture.States;

/// <summary>One that the net cannot hold strikes it out of the avatar's hand.</summary>
public sealed class CaptureStateBuddyAttack(Capture capture) : CaptureState(capture, ECaptureState.BuddyAttack)
{
    const string c_BuddyBumpAnimationName = "AutoAttack";
    const float c_BumpForce = 3, c_TorqueForce = 3, c_Up = 1.5f, c_HitsAtLast = 1, c_EscapesAfter = 0.5f, c_NetLies = 2;

    bool m_Hit;

    public override void Enter()
    {
        base.Enter();
        m_Hit = false;
        Capture.SetTimeScale(1, immediate: true);
        Buddy.Animator.Live()?.SetTrigger(c_BuddyBumpAnimationName);
        if (Buddy.BattleAnimationEventListener.Live() is { } listener) listener.OnHit += OnHit;
        // A clip without that moment must not hold up the rest.
        CoroutineManager.Delay(c_HitsAtLast, OnHit, Capture);
        MicroState = FaceVoduz;
    }

    public override void Exit()
    {
        base.Exit();
        if (Buddy.Live()?.BattleAnimationEventListener.Live() is { } listener) listener.OnHit -= OnHit;
    }

    void OnHit()
    {
        if (m_Hit || !Active) return;
        m_Hit = true;
        Voduz.Hit();
        BumpNet();
        CoroutineManager.Delay(c_EscapesAfter, () => Capture.StateMachine.ChangeState(ECaptureState.BuddyEscaped), Capture);
    }

    /// <summary>A second net flies off in place of the one in the hand.</summary>
    void BumpNet()
    {
        if (Voduz.CloneNet() is not { } net) return;
        Voduz.Object.Find("CatchingNet").Live()?.SetActive(false);
        var axes = Voduz.Navigator.GetBody();
        net.Add<CapsuleCollider>(static shape => (shape.Radius, shape.Height, shape.Center) = (0.12f, 1.2f, new(0, 0.6f, 0)));
        var body = net.Add<RigidBody>();
        body.AddVelocity((axes.Right - axes.Forward + c_Up * axes.Up) * c_BumpForce);
        body.AddSpin(net.Up * c_TorqueForce);
        CoroutineManager.Delay(c_NetLies, Voduz.DestroyCloneNet, Voduz);
    }
}
