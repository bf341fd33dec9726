using System.Numerics;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Physics;

namespace PawBrawl.Match.Walking;

/// <summary>
/// Moves a character that walks, jumps, swims or flies. Its owner writes a stick's direction, and in every fixed step the
/// state on top makes the body's velocity of it. What pushes a character adds to that velocity after this has run.
/// </summary>
public sealed partial class Navigator : TQObject
{
    const string c_PhysicMaterialPath = "Navigator/Physic/KinematicCharacterMaterial";
    const float c_Moves = 0.01f, c_InputMoves = 0.1f;

    static readonly int s_Speed = Animator.Id("Speed"), s_AnimSpeed = Animator.Id("AnimSpeed");
    static PhysicsMaterial? s_KinematicCharacterMaterial;

    readonly DynamicFSM m_NavStateMachine = new("MainNavStateMachine");
    RigidBodyWrapper m_RigidBody = null!;
    Animator? m_Animator;
    SceneObject m_Body = null!;
    NavConfRSD m_Conf = null!;
    Collider? m_Collider;
    PhysicsMaterial? m_CharacterMaterial;
    NavStateJump m_NavStateJump = null!;
    NavStateFromWaterToPoolBorder m_NavStateFromWaterToPoolBorder = null!;
    float m_CurrentSpeed, m_ReactiveAngleControlProgress;
    bool m_IsKinematic, m_DisableAutoUpdate, m_CinematicMove, m_SmoothDirection = true;
    Vector2 m_MoveControl, m_SmoothMoveControl;

    public RigidBodyWrapper RigidBody => m_RigidBody;
    public NavConfRSD NavConf => m_Conf;
    public DynamicFSM NavStateMachine => m_NavStateMachine;
    public Animator? Animator { get => m_Animator.Live(); set => m_Animator = value; }

    /// <summary>Where one-off animations go that every peer shall see.</summary>
    public NetworkAnimator? NetworkAnimator { get; set; }

    /// <summary>Whether the body turns to where it goes. Off while a fighter aims.</summary>
    public bool ControlAngle { get; set; } = true;

    /// <summary>Rooted: it may turn, jump and fall but not walk.</summary>
    public bool MoveOff { get; private set; }

    /// <summary>Climbs steps of any height, if its kind can.</summary>
    public bool ReachAllHigh { get; set; }
    public bool IsSwimming { get; internal set; }
    public bool Enable { get; set; } = true;
    public string UniqueCharacterID { get; private set; } = "";

    /// <summary>Seconds of a fixed step.</summary>
    public float PhysicDeltaTime { get; private set; }

    /// <summary>Units a second, written by whoever knows the character's bonuses.</summary>
    public float MaxSpeed { get; set; }
    public float SwimSpeedMax { get; set; }

    /// <summary>Units a second, never above the limit for where it moves.</summary>
    public float CurrentSpeed { get => m_CurrentSpeed; set => SetCurrentSpeed(value); }

    /// <summary>It stands and shall not slide. The body goes on being simulated.</summary>
    public bool IsKinematic
    {
        get => m_IsKinematic;
        set
        {
            if (m_IsKinematic == value) return;
            m_IsKinematic = value;
            if (m_Collider != null) m_Collider.Material = value ? s_KinematicCharacterMaterial : m_CharacterMaterial;
        }
    }

    internal bool Grounded { get; set; }
    internal CharacterBody? Walker { get; private set; }
    internal Vector3 Forward => m_Body.Forward;

    /// <param name="smoothDirection">Sharp turns of the stick take a few steps. Avatars in a match answer at once.</param>
    public Navigator Init(SceneObject character, NavConfRSD? conf, bool smoothDirection)
    {
        m_SmoothDirection = smoothDirection;
        m_Body = character;
        var body = character.Get<RigidBody>();
        m_RigidBody = new RigidBodyWrapper(body);
        m_Collider = character.Get<Collider>();
        m_Conf = conf!;
        if (!body.IsValid("Navigator rigidBody") | !conf.IsValid("Navigator NavConf")) return this;

        Walker = body as CharacterBody;
        if (Walker != null) Walker.UsesGravity = false; // each state falls by the character's own
        MaxSpeed = conf!.MoveSpeedMax;
        SwimSpeedMax = conf.SwimSpeedMax;
        PhysicDeltaTime = (float)World.Clock.FixedStep;
        m_CharacterMaterial = m_Collider.Live()?.Material;
        if (s_KinematicCharacterMaterial == null) s_KinematicCharacterMaterial = AssetLoader.LoadAsset<PhysicsMaterial>(EBundle.Common, c_PhysicMaterialPath);
        BuildStates();
        m_LastTime = World.Clock.RealTime;
        return this;
    }

    public override void FixedUpdate()
    {
        base.FixedUpdate();
        if (!m_DisableAutoUpdate) FireUpdate();
    }

    /// <summary>One step, for owners that drive it themselves.</summary>
    public void FireUpdate()
    {
        if (!Enable || m_Conf == null || m_Body == null) return;
        UpdateReactiveAngle();
        MeasureRealSpeed();
        SmoothInput();
        m_NavStateMachine.Update();
        if (Animator is not { } animator) return;
        animator.SetNumber(s_Speed, AnimationSpeedFactor);
        animator.SetNumber(s_AnimSpeed, IsMoving() ? m_Conf.AnimatorSpeedFactor : 1);
    }

    public void EnableAutoUpdate(bool enable) => m_DisableAutoUpdate = !enable;
    public void DisableAutoUpdate() => m_DisableAutoUpdate = true;
    public void DisableDirectionSmoother() => m_SmoothDirection = false;
    public void SetUniqueCharacterID(string id) => UniqueCharacterID = id;

    /// <param name="direction">East and south on the ground; 1 is full speed.</param>
    /// <param name="cinematicMove">Somebody else than a player steers; being blocked does not slow the walk then.</param>
    public void SetMoveControl(Vector2 direction, bool cinematicMove) => (m_MoveControl, m_CinematicMove) = (direction, cinematicMove);
    public Vector2 GetMoveControl() => m_SmoothMoveControl;

    public bool IsMoving() => m_Conf != null && m_CurrentSpeed / MaxSpeed > c_Moves;
    public bool isMovingFromControl() => m_MoveControl.Length() > c_InputMoves;
    public float GetSpeedFactor() => m_Conf != null ? m_CurrentSpeed / MaxSpeed : 0;
    public bool IsGrounded() => Grounded;
    public bool IsInTheAir() => !Grounded && !IsSwimming;
    public bool IsJumping() => m_NavStateJump.IsJumping;
    public bool CanGoToPosition(Vector3 position) => AWPosInfo.GetAffinity(position, m_Conf) > 0;
    public SceneObject GetBody() => m_Body;

    public void SetCurrentSpeed(float value) => m_CurrentSpeed = Math.Max(0, Math.Min(IsSwimming ? SwimSpeedMax : MaxSpeed, value));

    public void SetMoveOFF(bool moveOff) => MoveOff = moveOff;
    public void SetMoveON() => MoveOff = false;

    /// <summary>Lets the body turn by itself again, now or after some seconds.</summary>
    public void ReactiveAngleControl(float delay)
    {
        if (delay < float.Epsilon) ControlAngle = true;
        else m_ReactiveAngleControlProgress = delay;
    }

    /// <param name="turnKinematic">Nothing moves the body any more until somebody releases it.</param>
    public void StopMoving(bool stopVelocity, bool turnKinematic)
    {
        m_MoveControl = Vector2.Zero;
        m_CurrentSpeed = 0;
        if (stopVelocity)
        {
            m_RigidBody.Velocity = Vector3.Zero;
            Animator.Live()?.SetNumber(s_Speed, 0);
        }
        m_CinematicMove = false;
        if (turnKinematic) m_RigidBody.IsKinematic = true;
    }

    /// <summary>Holds it in place until it is let go.</summary>
    public void SetFreezMode(bool freezed)
    {
        if (freezed) StopMoving(true, true);
        // What was asked for last counts: it may still wait for the next step, and is taken back then.
        if (freezed != ENavState.Freez.Equals(m_NavStateMachine.CurrentStateRef))
        {
            m_NavStateMachine.RemoveState(freezed ? ENavState.Grounded : ENavState.Freez);
            m_NavStateMachine.RestartState(freezed ? ENavState.Freez : ENavState.Grounded);
        }
        m_RigidBody.IsKinematic = false;
    }

    /// <param name="high">Units; negative for as high as it can.</param>
    public void Jump(float high)
    {
        if (!m_Conf.JumpingEnable) return;
        m_NavStateJump.IsJumping = true;
        if (m_NavStateMachine.TopState is NavStateJump) m_NavStateJump.Jump(high);
        else
        {
            m_NavStateMachine.ChangeState(ENavState.Jump);
            m_NavStateJump.NextJumpHigh = high;
        }
    }

    /// <summary>Climbs out of the water onto a place beside it.</summary>
    public void getOutWater(Vector3 surfacePoint)
    {
        m_NavStateFromWaterToPoolBorder.SurfacePoint = surfacePoint;
        m_NavStateMachine.ChangeState(ENavState.FromWaterToPoolBorder);
    }

    /// <summary>A walker's body knows; others feel for it.</summary>
    internal bool TouchesGround() => Walker != null ? Walker.IsGrounded : Cast.Down(m_RigidBody.Position.Up(0.1f), 0.4f, AWMask.Ground);

    internal void Face(Vector3 direction) => m_RigidBody.Face(direction);

    void BuildStates()
    {
        m_NavStateJump = new NavStateJump(this);
        m_NavStateFromWaterToPoolBorder = new NavStateFromWaterToPoolBorder(this);
        m_NavStateMachine.SetDefaultOption(FSM.EQueue.Push);
        m_NavStateMachine.SetDefaultOption(FSM.EStack.Replace);
        m_NavStateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        foreach (NavState state in (ReadOnlySpan<NavState>)[new NavStateGrounded(this), m_NavStateJump, new NavStateFlying(this), new NavStateSwiming(this), m_NavStateFromWaterToPoolBorder, new NavStateFreez(this)])
            m_NavStateMachine.RegisterState(state);
        m_NavStateMachine.SetState(m_Conf.AerialEnable ? ENavState.Flying : ENavState.Grounded);
    }

    void UpdateReactiveAngle()
    {
        if (m_ReactiveAngleControlProgress <= float.Epsilon) return;
        m_ReactiveAngleControlProgress -= PhysicDeltaTime;
        if (m_ReactiveAngleControlProgress < float.Epsilon) ControlAngle = true;
    }
}
