using PawBrawl.App.Cameras;
using PawBrawl.App.Interactions;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Walking;
using PawBrawl.Services.Screens;

namespace PawBrawl.Match.Fighters;

/// <summary>The player's avatar as a body: in the world it is steered from here, in an arena it fights.</summary>
public sealed class VoduzManager : ActionWorldObject
{
    const string c_Net = "CatchingNet", c_NetModels = "Nets/", c_NetStance = "Voduz/VoduzAnimatorController_Net", c_Weapon = "Weapon", c_Interactable = "InteractableVoduz";
    const float c_InteractableRadius = 5;

    /// <summary>Far below the ground of any arena.</summary>
    const float c_Abyss = -20;

    Animator? m_Animator;
    SceneObject? m_NetObject, m_NetObjectClone, m_Weapon;
    DynamicFSM? m_StateMachine;

    /// <summary>While the net is in the hand.</summary>
    AnimatorController? m_WeaponStance;

    [Setting] EVoduzGameMode m_GameMode = EVoduzGameMode.PawBrawl;

    public event Action? OnStarted;

    /// <summary>Out in the world: the player wants to catch a creature, or enters a building.</summary>
    public static event Action<BuddyManager>? OnCapture;
    public static event Action<EFacility, string>? OnFacility;
    public static event Action? OnCaptureEnd, OnFacilityEnd;

    /// <summary>The avatar made last.</summary>
    public static VoduzManager? Player { get; private set; }

    public DynamicFSM? StateMachine => m_StateMachine;
    public Animator? Animator => m_Animator.Live();
    public Navigator Navigator { get; private set; } = null!;

    /// <summary>With what the player catches creatures; none in an arena.</summary>
    public CaptureNet? CaptureNet { get; private set; }

    /// <summary>Tells what the net in the hand touches.</summary>
    public ColliderAction? NetColliderAction { get; private set; }

    /// <summary>The creature that walks with him; none in an arena.</summary>
    public VoduzBuddies? VoduzBuddies { get; private set; }

    /// <summary>Places around the avatar for those who follow it.</summary>
    public AWPosition? AWPosition { get; private set; }

    /// <summary>What the match's camera follows.</summary>
    public SceneObject CameraTarget { get; private set; } = null!;

    /// <summary>None outside of an arena.</summary>
    public VoduzStatePawBrawl? StatePawBrawl { get; private set; }

    /// <summary>None in an arena.</summary>
    public VoduzStateControlled? StateControlled { get; private set; }

    public static void FireCapture(BuddyManager buddy) => OnCapture?.Invoke(buddy);
    public static void FireCaptureEnd() => OnCaptureEnd?.Invoke();
    public static void FireFacility(EFacility facility, string id) => OnFacility?.Invoke(facility, id);
    public static void FireFacilityEnd() => OnFacilityEnd?.Invoke();

    /// <summary>Out in the world: who steers the avatar from now on.</summary>
    public void StartPlayerControl() => m_StateMachine?.ChangeState(EVoduzState.Controllable);
    public void StartCapture() => m_StateMachine?.ChangeState(EVoduzState.Capture);
    public void GoIntoVariusMenu() => m_StateMachine?.ChangeState(EVoduzState.VariusMenu);

    public void SetCameraFocus(bool cut = false)
    {
        CameraManager.SwapCamera(m_GameMode == EVoduzGameMode.PawBrawl ? ECameraType.PawBrawlVoduz : ECameraType.Voduz, null, CameraTarget, cut);
        StateControlled?.VoduzCamera.ResetCam();
    }

    /// <summary>Out in the world: whether the shot follows his steps. Switched on again whenever the player gets him back or the camera returns to him.</summary>
    public void DisableCam(bool enabled)
    {
        if (StateControlled is { } walking) walking.VoduzCamera.TQActive = enabled;
    }

    /// <summary>The fight begins for it; called once it is spawned.</summary>
    public void StartPawBrawlState()
    {
        if (m_StateMachine != null) m_StateMachine.SetState(EVoduzState.PawBrawl);
    }

    /// <summary>A wide ball around the avatar, for what wants to know that he is near.</summary>
    public void InitializeInteractable()
    {
        var ball = new SceneObject(c_Interactable, Object) { Layer = World.Layers.Find("Interactable") };
        ball.Add<SphereCollider>(static ball => (ball.Radius, ball.IsTrigger) = (c_InteractableRadius, true));
        ball.Add<InteractableVoduz>();
    }

    /// <summary>The creature is out there to be caught, and there is something to catch it with.</summary>
    public static bool CanRunCapture(BuddyManager? buddy) => buddy.Live()?.Stats != null && Player.Live()?.CaptureNet != null;

    public void Hit() => Animator.Live()?.SetTrigger("Hit");
    public void Faint(bool faint) => Animator.Live()?.SetBool("Faint", faint);
    public void Stun(bool stun) => Animator.Live()?.SetBool("Stun", stun);

    /// <summary>A second net where the one in the hand is, to be thrown. There is one at a time.</summary>
    public SceneObject? CloneNet()
    {
        DestroyCloneNet();
        if (m_NetObject.Live() is not { } net) return null;
        m_NetObjectClone = net.Copy(net.Position, net.Rotation, keepName: true);
        m_NetObjectClone.SetActive(true);
        return m_NetObjectClone;
    }

    public void DestroyCloneNet() => m_NetObjectClone.Live()?.Destroy();

    /// <summary>In the hand, instead of the weapon; he stands and runs as each of them wants it.</summary>
    internal void ShowNet(bool show)
    {
        if (m_NetObject == null) return;
        m_NetObject.SetActive(show);
        m_Weapon.Live()?.SetActive(!show);
        if (Animator is not { } animator || show == (m_WeaponStance != null)) return;
        if (!show) (animator.Controller, m_WeaponStance) = (m_WeaponStance, null);
        else if (AssetLoader.LoadAsset<AnimatorController>(EBundle.Characters, c_NetStance, logError: false) is { } stance) (m_WeaponStance, animator.Controller) = (animator.Controller, stance);
    }

    protected override void OnCreate()
    {
        m_Type = EObjectType.Voduz;
        base.OnCreate();
        Player = this;
        m_Animator = Object.GetBelow<Animator>(includeInactive: true);
        m_Animator.IsValid("VoduzManager Animator");
        AWPosition = Object.Find("AWPosition")?.Get<AWPosition>();
        (m_NetObject, m_Weapon) = (Object.Find(c_Net), Object.Find(c_Weapon));
        (CaptureNet, NetColliderAction, VoduzBuddies) = (Object.Find("VoduzCaptureNet")?.Get<CaptureNet>(), Object.Find("NetCollider")?.Get<ColliderAction>(), Get<VoduzBuddies>());
        CaptureNet.OnNetChanged += ShowNetModel;
        ShowNetModel();
        CameraTarget = Object.Find("CameraTarget").Live() ?? Object;
        Navigator = ComponentContainer.AddTQComponent<Navigator>()
            .Init(Object, NavConfRSD.GetConf(m_GameMode == EVoduzGameMode.ActionWorld ? ECharacter.Voduz : ECharacter.VoduzPB), smoothDirection: true);
        Navigator.Animator = m_Animator;
        BuildStateMachine();
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (AWPosition != null) AWPosition.CloseFollowSpeed = Navigator.NavConf.MoveSpeedMax + 3;
        if (m_GameMode == EVoduzGameMode.ActionWorld) InitializeInteractable();
        OnStarted?.Invoke();
    }

    /// <summary>The player's stick counts in the same step; what a fighter's machine pushes comes on top of how he walks.</summary>
    protected override void OnFixedUpdate()
    {
        if (m_GameMode == EVoduzGameMode.ActionWorld) m_StateMachine?.Update();
        base.OnFixedUpdate();
        if (m_GameMode != EVoduzGameMode.PawBrawl) return;
        m_StateMachine?.Update();
        // Whoever is pushed out of the world would fall for ever.
        if (Object.Position.Y < c_Abyss) FireEvent(EAWEvent.Death);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CaptureNet.OnNetChanged -= ShowNetModel;
        DestroyCloneNet();
        m_StateMachine?.Shutdown();
    }

    void ShowNetModel()
    {
        if (CaptureNet.Live() is { Net: not ENetType.Count } net && m_NetObject.Live()?.Get<MeshRenderer>() is { } shown) shown.Model = c_NetModels + net.Net;
    }

    void BuildStateMachine()
    {
        if (m_GameMode == EVoduzGameMode.None) return;
        m_StateMachine = new DynamicFSM("VoduzStateMachine");
        m_StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        m_StateMachine.SetDefaultOption(FSM.EStack.Replace);
        m_StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        if (m_GameMode == EVoduzGameMode.PawBrawl)
        {
            m_StateMachine.RegisterState(StatePawBrawl = new VoduzStatePawBrawl(this));
            return;
        }
        m_StateMachine.RegisterState(StateControlled = new VoduzStateControlled(this));
        m_StateMachine.RegisterState(new VoduzStateCapture(this));
        m_StateMachine.RegisterState(new VoduzStateVariousMenu(this));
        m_StateMachine.SetState(EVoduzState.Controllable);
    }
}
