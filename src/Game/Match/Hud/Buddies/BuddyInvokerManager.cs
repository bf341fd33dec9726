using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud.Buttons;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Services.Input;

namespace PawBrawl.Match.Hud.Buddies;

/// <summary>The three buttons for the player's buddies. Only one of them at a time has a finger, a key or a pad's button.</summary>
public sealed class BuddyInvokerManager : TQBehaviour
{
    const float c_MinScaleButton = 1, c_MaxScaleButton = 1.4f, c_ScaleDuration = 0.1f;
    const int c_Mouse = -100;

    /// <summary>Seconds in which the host has surely answered.</summary>
    internal const double c_Answer = 0.5;

    static BuddyInvokerManager? s_Instance;

    readonly Dictionary<EUnitType, BuddyInvokerUI> m_InvokerBtns = [];
    BuddyInvokerUI? m_InvokerLocker;
    VoduzNetworker? m_Avatar;
    int? m_CurrentTouchFingerID;
    bool m_ActiveInvokers, m_IsHeldByKey;
    double m_FollowsFrom;

    public static BuddyInvokerManager? Instance => s_Instance.Live();

    public IReadOnlyDictionary<EUnitType, BuddyInvokerUI> InvokerBtns => m_InvokerBtns;
    [NotSetting] public bool CanBeClicked { get; set; } = true;

    /// <summary>The finger of the button that has one, or the mouse; none when it was lifted.</summary>
    public Uninput.STouch? TouchFinger
    {
        get
        {
            var devices = World.Get<InputDevices>();
            if (m_CurrentTouchFingerID is not { } id) return null;
            if (id == c_Mouse) return new Uninput.STouch { Position = devices.Mouse };
            foreach (var finger in devices.Fingers)
                if (finger.Id == id) return new Uninput.STouch { FingerID = id, Position = finger.Position, DeltaPosition = finger.Delta };
            return null;
        }
    }

    /// <summary>What points for the button that is held.</summary>
    internal AimPointer? Pointer => m_IsHeldByKey && PawBrawlUI.Instance.Live() is { } controls ? controls.Keys.Pointer : TouchFinger is { } finger ? new(finger.Position) : null;

    /// <summary>Puts a buddy's own button in the place of that unit.</summary>
    public BuddyInvokerUI? InstantiateButton(EUnitType unit, BuddySlot buddySlot)
    {
        if (!m_InvokerBtns.TryGetValue(unit, out var place)) return null;
        if (PawBrawlRessourcesHelper.LoadInvokerBtn(PawBrawlHelper.GetBuddyClass(FriendlyID.Get(buddySlot.IDBuddy!))) is not { } template) return null;
        var made = template.Copy(place.Object.Parent);
        made.Name = place.Name;
        made.Get<Area>()!.AnchoredPosition = place.Get<Area>()!.AnchoredPosition;
        var button = made.Get<BuddyInvokerUI>()!;
        button.Unit = unit;
        button.Initialize(buddySlot);
        place.Object.DestroyNow();
        return m_InvokerBtns[unit] = button;
    }

    public void SetInvokerActive(bool active)
    {
        if (active == m_ActiveInvokers) return;
        m_ActiveInvokers = CanBeClicked = active;
        foreach (var button in m_InvokerBtns.Values)
        {
            button.ForceReleaseButton();
            button.SetActive(active);
        }
    }

    /// <summary>Something was just ordered: the host will most likely switch them off until it is done.</summary>
    internal void PredictInactive()
    {
        SetInvokerActive(false);
        m_FollowsFrom = World.Clock.RealTime + c_Answer;
    }

    /// <summary>False while another button is held.</summary>
    /// <param name="pointerId">Of a finger, or below 0 for the mouse.</param>
    public bool LockInvokers(BuddyInvokerUI button, int pointerId) => Lock(button, pointerId, isKey: false);

    internal bool LockByKey(BuddyInvokerUI button) => Lock(button, c_Mouse, isKey: true);

    public bool HasTheLock(BuddyInvokerUI button) => m_InvokerLocker != null && m_InvokerLocker == button;

    public bool ReleaseLock(BuddyInvokerUI button)
    {
        if (!HasTheLock(button)) return false;
        (m_InvokerLocker, m_CurrentTouchFingerID) = (null, null);
        return true;
    }

    public void FocusButton(BuddyInvokerUI button)
    {
        if (button.IsFocus) return;
        foreach (var other in m_InvokerBtns.Values) SetFocus(other, other == button);
    }

    /// <param name="onComplete">Once for each button that shrinks; at once if none has to.</param>
    /// <param name="button">Nothing shrinks if this one is not focused.</param>
    public void UnfocusButtons(Action? onComplete, BuddyInvokerUI? button)
    {
        if (button != null && !button.IsFocus)
        {
            onComplete?.Invoke();
            return;
        }
        foreach (var each in m_InvokerBtns.Values) SetFocus(each, false, onComplete);
    }

    public void SetFocus(BuddyInvokerUI button, bool isFocused) => SetFocus(button, isFocused, null);

    protected override void OnCreate()
    {
        base.OnCreate();
        if (s_Instance != null) Object.Destroy();
        else s_Instance = this;
    }

    protected override void OnStart()
    {
        base.OnStart();
        foreach (var button in Object.GetAll<BuddyInvokerUI>(includeInactive: true))
        {
            // The buttons in the template only mark the places and stay hidden.
            m_InvokerBtns[button.Unit] = button;
            button.Object.SetActive(false);
        }
        if (m_InvokerBtns.Count == 0) TQLog.Error("BuddyInvokerManager.m_Invokers is invalid");
        VoduzNetworker.OnMainPlayerSpawn += Connect;
        if (VoduzNetworker.IsMainPlayerSet) Connect();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!VoduzNetworker.IsMainPlayerSet || VoduzNetworker.MainPlayer is not { InNetworkPipeline: true } avatar) return;
        if (!avatar.InvokersActivated || World.Clock.RealTime >= m_FollowsFrom) SetInvokerActive(avatar.InvokersActivated);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        VoduzNetworker.OnMainPlayerSpawn -= Connect;
        if (m_Avatar is { } avatar) avatar.OnBuddyTeamChange -= TakeTeam;
        if (ReferenceEquals(s_Instance, this)) s_Instance = null;
    }

    bool Lock(BuddyInvokerUI button, int pointerId, bool isKey)
    {
        if (m_InvokerLocker != null) return false;
        (m_InvokerLocker, m_CurrentTouchFingerID, m_IsHeldByKey) = (button, pointerId < 0 ? c_Mouse : pointerId, isKey);
        return true;
    }

    static void SetFocus(BuddyInvokerUI button, bool isFocused, Action? onComplete)
    {
        button.IsFocus = isFocused;
        button.DisplayBars(isFocused);
        button.ScalingButton(isFocused ? c_MaxScaleButton : c_MinScaleButton, c_ScaleDuration, onComplete);
    }

    void Connect()
    {
        if (m_Avatar is { } old) old.OnBuddyTeamChange -= TakeTeam;
        m_Avatar = VoduzNetworker.MainPlayer;
        m_Avatar.OnBuddyTeamChange += TakeTeam;
        TakeTeam();
    }

    void TakeTeam()
    {
        foreach (var (unit, buddy) in m_Avatar!.BuddyTeam) InstantiateButton(unit, buddy);
        PawBrawlUI.Instance.Live()?.RefreshLayout();
    }
}
