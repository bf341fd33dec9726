using System.Numerics;
using PawBrawl.App.Timing;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;

namespace PawBrawl.Modes.ActionWorld.Capture.States;

/// <summary>
/// Base of what happens in a capture. States are made once and entered again and again, so <see cref="FSMState.Enter"/> sets
/// what they need. What they do comes in steps, one after the other.
/// </summary>
public abstract class CaptureState(Capture capture, ECaptureState reference) : FSMState(reference)
{
    protected const string c_Swing = "Swing";

    /// <summary>Degrees a second.</summary>
    const float c_TurnSpeed = 720;

    float m_NetTouchesAtLast;
    bool m_WaitsForNet;

    protected Capture Capture { get; } = capture;
    protected BuddyManager Buddy => Capture.Buddy;
    protected VoduzManager Voduz => Capture.Voduz;

    /// <summary>Done in every frame; none rests.</summary>
    protected Action? MicroState { get; set; }

    protected static float RealDelta => TimeModule.UnscaledDeltaTime;

    public override void Update()
    {
        base.Update();
        if (m_WaitsForNet && (m_NetTouchesAtLast -= RealDelta) < 0) TouchByNet();
        MicroState?.Invoke();
    }

    public override void Exit()
    {
        base.Exit();
        StopWaitingForNet();
    }

    protected void GoTo(ECaptureState state)
    {
        MicroState = null;
        EndState();
        Capture.StateMachine.SetState(state);
    }

    /// <summary>The net swings, and <see cref="OnNetTouchBuddy"/> follows. False without a net that could touch.</summary>
    /// <param name="atLast">Real seconds after which it has touched, also if it went past.</param>
    protected bool WaitForNet(float atLast)
    {
        if (Voduz.NetColliderAction.Live() is not { } net) return false;
        (m_NetTouchesAtLast, m_WaitsForNet) = (atLast, true);
        net.OnEnter += HearNet;
        return true;
    }

    protected virtual void OnNetTouchBuddy() { }

    protected void FaceVoduz() => Buddy.Object.SmoothLookAt(Voduz.Object.Position with { Y = Buddy.Object.Position.Y }, (int)(c_TurnSpeed * World.Clock.Delta));

    /// <summary>An effect where the creature is; it removes itself.</summary>
    protected SceneObject? CreateFX(string path) => AssetLoader.LoadAsset<SceneObject>(EBundle.ActionWorld, path).Live()?.Copy(Buddy.Object.Position, Quaternion.Identity);

    protected static void Play(Guid sound) => new SoundEvent(sound).Play();

    void HearNet(Collider touched)
    {
        if (m_WaitsForNet && (touched.Object == Buddy.Object || touched.Object.IsBelow(Buddy.Object))) TouchByNet();
    }

    void TouchByNet()
    {
        StopWaitingForNet();
        OnNetTouchBuddy();
    }

    void StopWaitingForNet()
    {
        m_WaitsForNet = false;
        if (Voduz.Live()?.NetColliderAction.Live() is { } net) net.OnEnter -= HearNet;
    }
}
