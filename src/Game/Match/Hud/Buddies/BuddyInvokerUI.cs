using System.Numerics;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Buddies;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;
using PawBrawl.UI.Effects;

namespace PawBrawl.Match.Hud.Buddies;

/// <summary>
/// One buddy's button: drag it to where the buddy shall come, hold it to call the buddy back. What it can do is the state of
/// its machine, which follows the host's word about the buddy.
/// </summary>
public sealed partial class BuddyInvokerUI : TQBehaviour, IKeyButton, IPointerDown, IPointerUp, IPointerEnter, IPointerExit
{
    const int c_BurstCount = 3;

    readonly DynamicFSM m_StateMachine = new("BuddyInvokerUI");
    BuddySlot m_BuddySlot = null!;
    EBuddyInvokerInput m_BurstInput = EBuddyInvokerInput.None;
    Vector3? m_BurstInputData;
    int m_BurstCount;
    bool m_IsButtonHeld;
    double m_FollowsFrom;

    public event Action? OnEnterButton, OnExitButton;

    /// <summary>An order, and where to. Told three times more in the frames after it; see <see cref="IsRepeating"/>.</summary>
    public event Action<EBuddyInvokerInput, Vector3?>? OnInput;

    /// <summary>What the host will most likely answer shows at once.</summary>
    public static bool PredictViewChange { get; set; } = true;

    [Setting] public EUnitType Unit { get; set; } = EUnitType.Buddy1;
    [NotSetting] public bool IsFocus { get; set; }
    [NotSetting] public bool BuddyKilled { get; set; }

    public BuddySlot Buddy => m_BuddySlot;
    public PBBuddyData? BuddyData { get; private set; }
    public Button? ButtonReference { get; private set; }
    public TQShinyEffect? ShinyEffect { get; private set; }
    public BuddyInvokerUIState? CurrentState => m_StateMachine.TopState as BuddyInvokerUIState;

    /// <summary>The order that is being told was told before.</summary>
    public bool IsRepeating { get; private set; }

    /// <summary>Buddies come one after the other.</summary>
    public bool IsBusy => CurrentState is { View: EBuddyInvokerUIState.Invocation or EBuddyInvokerUIState.Recall } && BuddyInvokerManager.Instance is { CanBeClicked: false };

    bool IsUsable => ButtonReference is { Interactable: true } && CurrentState != null && BuddyInvokerManager.Instance is { CanBeClicked: true };

    public void Initialize(BuddySlot buddySlot)
    {
        m_StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        m_StateMachine.SetDefaultOption(FSM.EStack.Replace);
        m_StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        foreach (BuddyInvokerUIState state in (BuddyInvokerUIState[])
                 [new BuddyInvokerUIStateInvocation(this), new BuddyInvokerUIStateRecall(this), new BuddyInvokerUIStateCooldown(this), new BuddyInvokerUIStateKO(this), new BuddyInvokerUIStateInactive(this)])
            m_StateMachine.RegisterState(state);
        m_StateMachine.ChangeState(EBuddyInvokerUIState.Invocation);
        OnInput += InitBurst;
        OnInput += Order;
        FindParts();
        m_BuddySlot = buddySlot;
        BuddyData = new PBBuddyData(FriendlyID.Get(buddySlot.IDBuddy!));
        if (m_BuddyColoredImg != null) m_BuddyColoredImg.Sprite = BuddyResourcesHelper.GetBuddyZoomed(buddySlot.IDBuddy!, buddySlot.IDSkin);
    }

    /// <summary>In each frame.</summary>
    public void FireUpdate(float delta)
    {
        CurrentState?.FireUpdate(delta);
        RepeatInput();
        if (BuddyInvokerManager.Instance is { } manager && manager.HasTheLock(this) && manager.Pointer is { } pointer) CurrentState?.UpdateHolding(pointer);
    }

    public void SetState(EBuddyInvokerUIState state) => m_StateMachine.ChangeState(state);

    /// <summary>It was just called back: the host will say so in a moment.</summary>
    internal void PredictInactive()
    {
        SetState(EBuddyInvokerUIState.Inactive);
        m_FollowsFrom = World.Clock.RealTime + BuddyInvokerManager.c_Answer;
    }

    /// <summary>As if the pointer had never been there: nothing is ordered.</summary>
    public void ForceReleaseButton()
    {
        m_IsButtonHeld = false;
        if (BuddyInvokerManager.Instance.Live()?.ReleaseLock(this) == true) CurrentState?.OnCancel();
    }

    public bool PressKey()
    {
        if (!IsUsable || !BuddyInvokerManager.Instance!.LockByKey(this)) return false;
        CurrentState!.OnClickEnter();
        return true;
    }

    public void AimByKey()
    {
        if (BuddyInvokerManager.Instance.Live()?.HasTheLock(this) != true) return;
        OnExitButton?.Invoke();
        CurrentState?.OnClickExit();
    }

    public void ReleaseKey()
    {
        if (BuddyInvokerManager.Instance.Live()?.ReleaseLock(this) == true) CurrentState?.OnClickEnd();
    }

    public void CancelKey() => ForceReleaseButton();

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (e.Id < -1 || !IsUsable || !BuddyInvokerManager.Instance!.LockInvokers(this, e.Id)) return;
        m_IsButtonHeld = true;
        CurrentState!.OnClickEnter();
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        if (!IsUsable || !m_IsButtonHeld) return;
        m_IsButtonHeld = false;
        if (BuddyInvokerManager.Instance!.ReleaseLock(this)) CurrentState!.OnClickEnd();
    }

    void IPointerExit.OnPointerExit(PointerEvent e)
    {
        if (!IsUsable || !m_IsButtonHeld) return;
        OnExitButton?.Invoke();
        if (BuddyInvokerManager.Instance!.HasTheLock(this)) CurrentState!.OnClickExit();
    }

    /// <summary>A mouse that points for a key may cross the button on its way.</summary>
    void IPointerEnter.OnPointerEnter(PointerEvent e)
    {
        if (m_IsButtonHeld) OnEnterButton?.Invoke();
    }

    internal void FireInput(EBuddyInvokerInput input, Vector3? place) => OnInput?.Invoke(input, place);

    protected override void OnStart()
    {
        base.OnStart();
        m_HealthGaugeAnim.Live()?.ForceInitialization();
        ResetBarsFillAmount();
        ButtonReference = Get<Button>();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (BuddyData == null) return;
        m_StateMachine.Update();
        if (!VoduzNetworker.IsMainPlayerSet || VoduzNetworker.MainPlayer is not { InNetworkPipeline: true } avatar) return;
        if (avatar.GetInvokerView(Unit) is var view and not EBuddyInvokerUIState.None && CurrentState?.View != view && (view != EBuddyInvokerUIState.Recall || World.Clock.RealTime >= m_FollowsFrom)) SetState(view);
        FireUpdate(World.Clock.Delta);
    }

    /// <summary>Nobody tells a hidden button that its finger was lifted, and as long as it has one the others have none.</summary>
    protected override void OnDisabled()
    {
        base.OnDisabled();
        ForceReleaseButton();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_StateMachine.Shutdown();
    }

    /// <summary>Calls to the host arrive, so one is enough.</summary>
    void Order(EBuddyInvokerInput input, Vector3? place)
    {
        if (!IsRepeating) PlayerControls.AskBuddy(Unit, input, place ?? Vector3.Zero);
    }

    void InitBurst(EBuddyInvokerInput input, Vector3? place)
    {
        if (m_BurstCount == 0) (m_BurstInput, m_BurstInputData, m_BurstCount) = (input, place, c_BurstCount);
    }

    void RepeatInput()
    {
        if (m_BurstCount == 0) return;
        IsRepeating = true;
        OnInput?.Invoke(m_BurstInput, m_BurstInputData);
        IsRepeating = false;
        m_BurstCount--;
    }
}
