using System.Numerics;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Units;
using PawBrawl.Services.Input;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>
/// Fills up while its player fights. Full, a tap lets the ultimate go at the best target; one that can be aimed is dragged
/// to where it shall go, and taken back by returning to the button.
/// </summary>
public sealed class UltimateChargeButton : BaseFillableButton, IKeyButton, IPointerEnter, IPointerExit
{
    /// <summary>Seconds until the host has surely taken the charge: nothing is sent twice.</summary>
    const double c_Answer = 0.5;

    SSUltimateUI m_UltimateUI = new();
    UltimateAim? m_Aim;
    UltimateButtonDebugUI m_DebugUI = null!;
    SceneObject m_ShineParticles = null!, m_HoldDirection = null!;
    VoduzNetworker? m_Avatar;
    bool m_Ready, m_IsAboveButton, m_IsKeyHeld, m_IsKeyAiming, m_IsCancelled;
    double m_SentUntil;

    public void OnUltimateChargeChanged(float charge)
    {
        if (m_Avatar == null) return;
        float cost = m_Avatar.UltimateChargeCost;
        m_DebugUI.Live()?.Refresh(cost, m_Avatar.UltimateChargeDuration, m_Avatar.UltimateChargeAddPerf, m_Avatar.UltimateChargeAddBonus);
        float fill = cost > 0 ? Math.Clamp(charge / cost, 0, 1) : 0;
        UpdateFillAmountAndInteraction(fill);
        if (fill >= 1 == m_Ready) return;
        m_Ready = fill >= 1;
        if (m_Ready) OnReady();
        else OnNotReady();
    }

    public void LoadIcon()
    {
        if (m_Avatar is not { Ultimate.Length: > 0 }) return;
        m_UltimateUI = SkillSystemManager.GetSSSpell(m_Avatar.Ultimate).Live()?.UltimateUI ?? new();
        var sprite = MainLobbyHelper.GetUltimateImage(FriendlyID.Get(m_Avatar.Ultimate));
        if (sprite != null) SetUltimateIcon(sprite);
        if (m_IconFillerImg != null) m_IconFillerImg.Sprite = sprite;
    }

    public void SetUltimateIcon(Sprite? sprite)
    {
        if (m_IconImg != null) m_IconImg.Sprite = sprite;
    }

    public bool PressKey()
    {
        if (!m_Ready) new SoundEvent(EFmodEvent.PawBrawl_Ultimate_NotReady).Play();
        if (!m_Ready || IsBlocked() || m_TQHoldingButton is not { IsInteractable: true }) return false;
        // A finger that was lifted over the button takes back its own aim, not that of a key.
        m_IsCancelled = m_IsAboveButton = false;
        if (m_UltimateUI.Mode != EUltimateUI.Click) return m_IsKeyHeld = true;
        Send(null);
        return false;
    }

    public void AimByKey() => m_IsKeyAiming = m_IsKeyHeld;

    public void ReleaseKey()
    {
        if (m_Aim != null) Confirm();
        else if (m_IsKeyHeld && !m_IsCancelled) SendAtBestTarget();
        m_IsKeyHeld = m_IsKeyAiming = false;
    }

    /// <summary>As if neither key nor finger had touched it, also when that finger is still there.</summary>
    public void LetBe()
    {
        CancelKey();
        m_IsCancelled = true;
    }

    public void CancelKey()
    {
        m_IsKeyHeld = m_IsKeyAiming = false;
        StopGesture();
    }

    void IPointerEnter.OnPointerEnter(PointerEvent e) => SetAboveButton(true);
    void IPointerExit.OnPointerExit(PointerEvent e) => SetAboveButton(false);

    protected override void FindComponents()
    {
        base.FindComponents();
        FindGameObject(out m_ShineParticles, "ShineEffect");
        if (m_Button != null) m_Button.Clicked += OnButtonClicked;
        if (m_TQHoldingButton != null)
        {
            m_TQHoldingButton.IgnoreInputExit = true;
            m_TQHoldingButton.OnClickStart += () => m_IsCancelled = false;
            m_TQHoldingButton.OnHoldUp += OnButtonRelease;
        }
        UpdateFillAmountAndInteraction(0);
        FindComponent(out m_DebugUI, "DebugUI");
        if (m_DebugUI.IsValid("UltimateChargeButton.DebugUI"))
        {
            m_DebugUI.Object.SetActive(CheatActivator.CheatEnabled);
            CheatActivator.OnCheatActivated += ActiveDebugUI;
            CheatActivator.OnCheatDeactivated += DisableDebugUI;
        }
        FindGameObject(out m_HoldDirection, "HoldDirection", setActive: false);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        VoduzNetworker.OnMainPlayerSpawn += Connect;
        if (VoduzNetworker.IsMainPlayerSet) Connect();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        VoduzNetworker.OnMainPlayerSpawn -= Connect;
        Disconnect();
        CancelKey();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CheatActivator.OnCheatActivated -= ActiveDebugUI;
        CheatActivator.OnCheatDeactivated -= DisableDebugUI;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_Ready || m_UltimateUI.Mode == EUltimateUI.Click) return;
        if (m_IsKeyAiming && PawBrawlUI.Instance.Live() is { } controls) Aim(controls.Keys.Pointer);
        else if (m_TQHoldingButton is { IsHoldingOutside: true, PointerPosition: { } finger }) Aim(new AimPointer(finger));
        else if (m_Aim != null && !m_IsKeyHeld) Confirm();
    }

    void ActiveDebugUI() => m_DebugUI.Live()?.Object.SetActive(true);
    void DisableDebugUI() => m_DebugUI.Live()?.Object.SetActive(false);

    void Connect()
    {
        Disconnect();
        m_Avatar = VoduzNetworker.MainPlayer;
        m_Avatar.OnUltimateChargeChanged += OnUltimateChargeChanged;
        m_Avatar.OnUltimateChange += LoadIcon;
        LoadIcon();
        OnUltimateChargeChanged(m_Avatar.UltimateCharge);
    }

    void Disconnect()
    {
        if (m_Avatar is { } avatar)
        {
            avatar.OnUltimateChargeChanged -= OnUltimateChargeChanged;
            avatar.OnUltimateChange -= LoadIcon;
        }
        m_Avatar = null;
    }

    void OnReady()
    {
        m_ShineParticles.Live()?.SetActive(true);
        CoroutineManager.DelayOneFrame(() => AnimActivator.PlayAnimations(Object, "UltimateReady"), this);
        new SoundEvent(EFmodEvent.PawBrawl_Ultimate_Ready).Play();
    }

    void OnNotReady()
    {
        StopGesture();
        m_ShineParticles.Live()?.SetActive(false);
        AnimActivator.PlayAnimations(Object, "UltimateReady", mirrored: true);
    }

    void Aim(AimPointer pointer)
    {
        if (m_Avatar == null || m_IsCancelled) return;
        if (m_Avatar.Killed)
        {
            StopGesture();
            m_IsCancelled = true;
            return;
        }
        if (m_Aim == null)
        {
            m_Aim = new UltimateAim(m_Avatar, m_UltimateUI);
            AnimActivator.PlayAnimations(Object, "ScalingCancelIcon");
        }
        if (m_UltimateUI.Mode == EUltimateUI.DragAndDrop) PawBrawlUI.Instance.Live()?.HideRightHand(EUnitType.Count, EButtonInput.Ultimate);
        m_Aim.MoveTo(Get<Area>()!, pointer);
        if (m_HoldDirection == null || m_UltimateUI.Mode != EUltimateUI.Angle) return;
        m_HoldDirection.SetActive(!pointer.IsKey);
        m_HoldDirection.LocalAngles = new(0, 0, m_Aim.ScreenAngle);
    }

    /// <summary>Nothing goes where it cannot, or while the finger is back on the button.</summary>
    void Confirm()
    {
        if (m_Aim is { IsValid: true } aim && !m_IsAboveButton) Send(aim.Gesture);
        StopGesture();
    }

    void StopGesture()
    {
        if (m_Aim == null) return;
        m_Aim.End();
        m_Aim = null;
        m_HoldDirection.Live()?.SetActive(false);
        PawBrawlUI.Instance.Live()?.StopHidingRightHand(EUnitType.Count, EButtonInput.Ultimate);
        AnimActivator.PlayAnimations(Object, "ScalingCancelIcon", mirrored: true);
    }

    void SetAboveButton(bool isAbove)
    {
        m_IsAboveButton = isAbove && m_TQHoldingButton is { IsHolding: true };
        m_Aim?.Show(!m_IsAboveButton);
        if (m_IsAboveButton) m_HoldDirection.Live()?.SetActive(false);
    }

    void OnButtonClicked()
    {
        if (m_UltimateUI.Mode == EUltimateUI.Click) Send(null);
    }

    void OnButtonRelease()
    {
        if (m_UltimateUI.Mode != EUltimateUI.Click && m_Aim == null && !m_IsCancelled) SendAtBestTarget();
    }

    void SendAtBestTarget() => Send(m_Avatar != null ? UltimateAim.AtBestTarget(m_Avatar, m_UltimateUI) : null);

    void Send(Vector3? gesture)
    {
        if (!m_Ready || IsBlocked() || World.Clock.RealTime < m_SentUntil) return;
        m_SentUntil = World.Clock.RealTime + c_Answer;
        PlayerControls.Ultimate(gesture);
    }
}
