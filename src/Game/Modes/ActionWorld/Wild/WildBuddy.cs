using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>
/// How a wild creature takes the player. Who runs near it frightens it: first it looks up, then it flees. Who walks slowly, or
/// stands still when it looks, gets close. Old ones are shyer.
/// </summary>
public sealed class WildBuddy : TQBehaviour
{
    /// <summary>Units within which it hears steps; part of the full speed up to which they are silent.</summary>
    const float c_Hears = 7, c_Silent = 0.55f;

    /// <summary>Units from which one that cannot be caught turns on the player.</summary>
    const float c_Dares = 5;

    /// <summary>Fear in a second, of somebody who runs beside it, and how it fades. It notices, forgets and flees at these.</summary>
    const float c_FearAtAnyAge = 1, c_FearWithAge = 0.7f, c_Calms = 0.45f, c_Notices = 0.4f, c_Forgets = 0.1f, c_Flees = 1;

    /// <summary>Units that a swimmer rises for each year under the middle age, as small ones would be below the water, and when it is to be caught.</summary>
    const float c_Rises = 0.105f, c_ComesUp = 0.4f, c_RisesAt = 8;
    const int c_MiddleAge = 3;

    DynamicFSM m_StateMachine = null!;
    SceneObject? m_Model;
    InteractableListener m_Listener = null!;
    BuddyStatePatrol m_Patrol = null!;
    BuddyStateAngry m_Angry = null!;

    public BuddyManager Buddy { get; private set; } = null!;

    /// <summary>0 to 1.</summary>
    public float Fear { get; private set; }
    public object? State => m_StateMachine.TopStateReference;

    /// <summary>Listens from the first moment on: who stands beside it already is told of only once.</summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        Buddy = Get<BuddyManager>()!;
        m_Model = Object.Find("Model");
        m_StateMachine = ComponentContainer.AddExistingTQComponent(new DynamicFSM("WildBuddy"));
        m_StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        m_StateMachine.SetDefaultOption(FSM.EStack.Push);
        m_StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        m_StateMachine.RegisterState(new BuddyStateDefault(Buddy));
        m_StateMachine.RegisterState(m_Patrol = new BuddyStatePatrol(Buddy));
        m_StateMachine.RegisterState(m_Angry = new BuddyStateAngry(Buddy));
        m_StateMachine.RegisterState(new BuddyStateNotice(Buddy));
        m_StateMachine.RegisterState(new BuddyStateFlee(Buddy));
        m_StateMachine.SetState(EBuddyState.Patrol);
        m_Listener = Object.GetOrAdd<InteractableListener>().Init(EObjectType.Buddy);
        m_Listener.InteractableEntered += m_Patrol.OnInteractableEntered;
        m_Listener.InteractableExited += m_Angry.OnInteractableExited;
        VoduzManager.OnCapture += OnCapture;
        VoduzManager.OnCaptureEnd += GoOn;
    }

    /// <summary>Does nothing by itself until it may go on.</summary>
    public void Wait() => m_StateMachine.ChangeState(EBuddyState.Default);

    public void GoOn()
    {
        if (EBuddyState.Default.Equals(State)) m_StateMachine.ChangeState(EBuddyState.Patrol);
    }

    protected override void OnUpdate()
    {
        UpdateFear();
        Swim();
        base.OnUpdate();
    }

    protected override void OnDestroyed()
    {
        VoduzManager.OnCapture -= OnCapture;
        VoduzManager.OnCaptureEnd -= GoOn;
        base.OnDestroyed();
    }

    void Swim()
    {
        if (m_Model.Live() is not { } model) return;
        float height = !Buddy.Navigator.IsSwimming ? 0 : Math.Max(0, c_MiddleAge - (Buddy.Stats.Live()?.Age ?? c_MiddleAge)) * c_Rises + (EBuddyState.Default.Equals(State) ? c_ComesUp : 0);
        if (model.LocalPosition.Y != height) model.LocalPosition = model.LocalPosition with { Y = float.Lerp(model.LocalPosition.Y, height, Math.Min(1, c_RisesAt * World.Clock.RealDelta)) };
    }

    void UpdateFear()
    {
        // A state that was asked for already comes first.
        if (m_StateMachine.NextStatesCount > 0) return;
        if (State is not EBuddyState state || state is not (EBuddyState.Patrol or EBuddyState.Notice) || VoduzManager.Player is not { } player || player == null) return;
        float distance = Vector3.Distance(player.Object.Position, Object.Position);
        if (Buddy.Stats.Live()?.IsImpossibleDifficulty() == true)
        {
            StandGround(state, distance);
            return;
        }
        float steps = player.Navigator.RigidBody.Velocity.XZ().Length() / player.Navigator.MaxSpeed;
        bool hears = distance < c_Hears && steps > c_Silent;
        float change = hears ? (1 - distance / c_Hears) * steps * (c_FearAtAnyAge + c_FearWithAge * (Buddy.Stats.Live()?.Age ?? 0)) : -c_Calms;
        Fear = Math.Clamp(Fear + change * World.Clock.Delta, 0, c_Flees);
        if (Fear >= c_Flees)
        {
            Fear = 0;
            if (state == EBuddyState.Notice) m_StateMachine.TopState!.EndState();
            m_StateMachine.SetState(EBuddyState.Flee);
        }
        else if (state == EBuddyState.Patrol && Fear > c_Notices) m_StateMachine.SetState(EBuddyState.Notice);
        else if (state == EBuddyState.Notice && Fear < c_Forgets) m_StateMachine.TopState!.EndState();
    }

    /// <summary>No net that is too weak frightens it: it turns on whoever holds one, also when he was beside it before.</summary>
    void StandGround(EBuddyState state, float distance)
    {
        Fear = 0;
        if (state == EBuddyState.Notice) m_StateMachine.TopState!.EndState();
        else if (distance < c_Dares) m_StateMachine.SetState(EBuddyState.Angry);
    }

    void OnCapture(BuddyManager buddy)
    {
        if (buddy == Buddy) Wait();
    }
}
