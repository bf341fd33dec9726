using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Control;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hud.Buddies;
using PawBrawl.Match.Hud.Buttons;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Match.Hud.Displays;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Hud;

/// <summary>The player's controls, and the displays that the rules ask for. Controls work while their part "Inputs" is switched on.</summary>
public class PawBrawlUI : TQBehaviour, IControlsScreen
{
    const string c_GameInput = "GameInput";

    /// <summary>Fadings of the buttons that have stepped aside: the same come back, whoever says so.</summary>
    readonly List<string> m_Aside = [];

    VoduzAction m_VoduzAction = null!;
    TapInput m_TapInput = null!;
    UltimateChargeButton m_VoduzUltimateAction = null!;
    ActionCooldownButton m_VoduzMainAttackAction = null!;
    TQVariableJoystick m_Joystick = null!;
    MVPLeader m_MVPLeader = null!;
    TopPlayersIndicatorUI m_TopPlayersIndicatorUI = null!;
    SceneObject m_Inputs = null!;
    CanvasGroup m_RightHandCanvasGrp = null!;
    ControlsLayout m_Layout = null!;
    DeviceWatch m_Device = null!;
    DeviceControls m_DeviceControls = null!;
    bool m_Hidden, m_HasKeys;

    public static PawBrawlUI? Instance { get; private set; }

    public VoduzAction? VoduzAction => m_VoduzAction;
    public TapInput? TapInput => m_TapInput;
    public UltimateChargeButton? VoduzUltimateAction => m_VoduzUltimateAction;
    public ActionCooldownButton? VoduzMainAttackAction => m_VoduzMainAttackAction;
    public TQVariableJoystick? Joystick => m_Joystick;
    public MVPLeader? MVPLeader => m_MVPLeader;
    public SceneObject InputsContainer => m_Inputs;
    public new bool Enabled { get; private set; } = true;

    /// <summary>What the player touched last.</summary>
    public EControlDevice Device => m_Device.Current;
    internal ControlKeys Keys { get; private set; } = null!;

    public void SetEnableUI(bool enable)
    {
        if (m_Inputs.Active == enable) return;
        m_Inputs.SetActive(enable);
        Enabled = enable;
        if (!enable) PlayerControls.Move = Vector2.Zero;
        Mirror();
    }

    public void ShowMVPLeader(bool show) => m_MVPLeader.Live()?.Object.SetActive(show);
    public void ShowTopPlayersIndicatorUI(bool show) => m_TopPlayersIndicatorUI.Live()?.Object.SetActive(show);
    public void Hide() => Object.SetActive(false);

    /// <summary>While one control is used the others step aside: all but that buddy's button, and all but one of the avatar's own.</summary>
    public void HideRightHand(EUnitType unit, EButtonInput button) => StepAside(true, unit, button);

    public void StopHidingRightHand(EUnitType unit, EButtonInput button) => StepAside(false, unit, button);

    public void SetupGameRuleUI()
    {
        if (GameRules.Current is not { } rules)
        {
            TQLog.Error("Current Rules not found");
            return;
        }
        ShowMVPLeader(rules.UISettings.ActiveMVPIndicator);
        ShowTopPlayersIndicatorUI(rules.UISettings.ActiveTopPlayersIndicator);
        if (rules.UISettings.UI == EGameRulesUI.None) TQLog.Error("Current Rules not found");
        else if (PawBrawlRessourcesHelper.LoadGameRulesUI(rules.UISettings.UI) is not { } template) TQLog.Error("Asset for GameRulesUI not found");
        else if (PawBrawlGameUI.Instance.Live()?.Object.Find("AnchorTopCenter") is not { } anchor) TQLog.Error("GameRulesUI can't be instantiated cause AnchorTopCenter not found");
        else
        {
            // A player who comes back to a match gets no second one.
            foreach (var old in anchor.Children.ToArray()) old.Destroy();
            template.Copy(anchor, keepName: true).GetOrAdd<PBGameRules>().SetGameRules(rules);
        }
    }

    /// <summary>Buttons were exchanged.</summary>
    internal void RefreshLayout() => UseDevice(m_Device.Current);

    /// <summary>False for a mere picture of the controls.</summary>
    protected virtual bool IsPlayed => true;

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_Inputs, "Inputs");
        FindComponent(out m_VoduzAction, "VoduzActionBtns");
        FindComponent(out m_TapInput, "TapInput");
        FindComponent(out m_VoduzUltimateAction, "VoduzUltimateActionBtn");
        FindComponent(out m_VoduzMainAttackAction, "MainBtn");
        FindComponent(out m_Joystick, "PB_VariableJoystick");
        FindComponent(out m_RightHandCanvasGrp, "HandRight");
        if (IsPlayed) BringToLife();
    }

    void BringToLife()
    {
        MatchScreens.Controls = Instance = this;
        if (PawBrawlGameUI.Instance.Live() is { } root)
        {
            FindComponent(out m_MVPLeader, "MVPLeader", root: root.Object);
            FindComponent(out m_TopPlayersIndicatorUI, "TopPlayersIndicatorUI", root: root.Object);
        }
        m_DeviceControls = m_Inputs.Add<DeviceControls>();
        m_DeviceControls.ScreenStick = () => m_Joystick.Live()?.Direction ?? Vector2.Zero;
        Keys = m_Inputs.Add<ControlKeys>();
        if (m_VoduzAction != null)
        {
            m_VoduzAction.OnHoldTargeting += static direction => PlayerControls.Aim(GroundPointer.Turn(direction));
            m_VoduzAction.OnHoldStop += PlayerControls.ReleaseAim;
        }
        if (m_TapInput != null) m_TapInput.OnTapTarget += PlayerControls.Tap;
        m_Layout = new ControlsLayout(Object);
        m_Device = Object.Add<DeviceWatch>();
        m_Device.Changed += UseDevice;
        RefreshLayout();
        VoduzNetworker.OnMainPlayerSpawn += SetupGameRuleUI;
        if (VoduzNetworker.IsMainPlayerSet) SetupGameRuleUI();
    }

    /// <summary>Only now all buttons have found their parts.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        if (IsPlayed && m_VoduzAction != null) ComponentContainer.AddExistingTQComponent(new AvatarButtons(m_VoduzAction, m_VoduzUltimateAction)).Initialize();
    }

    /// <summary>A menu that lies over the match has the keys.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        TakeKeys(m_Inputs.Active && PBPlayAppState.Instance is not { IsTopStateInHierarchy: false });
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        TakeKeys(false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        VoduzNetworker.OnMainPlayerSpawn -= SetupGameRuleUI;
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    void UseDevice(EControlDevice device)
    {
        UIInverser.Reset(c_GameInput);
        m_Layout.Use(device);
        Mirror();
        // The mouse strikes where it points, so nothing may lie between it and the arena.
        if (m_TapInput.Live()?.Get<Image>() is { } layer) layer.CatchesPointer = device == EControlDevice.Touch;
        if (device == EControlDevice.Touch) CoroutineManager.DelayOneFrame(static () => UserInterface.Current?.Pointers.PressAgain(), this);
    }

    /// <summary>For the left hand. A row of keys has no hands.</summary>
    void Mirror()
    {
        if (MainSave.GameplayInputInverted && m_Device.Current == EControlDevice.Touch) UIInverser.Inverse(c_GameInput);
    }

    void TakeKeys(bool takes)
    {
        if (!IsPlayed || takes == m_HasKeys) return;
        m_HasKeys = m_DeviceControls.Enabled = Keys.Enabled = takes;
        // A finger may still aim from before the menu opened.
        if (!takes)
        {
            m_VoduzUltimateAction.Live()?.LetBe();
            foreach (var button in BuddyInvokerManager.Instance.Live()?.InvokerBtns.Values ?? []) button.ForceReleaseButton();
        }
        if (UserInterface.Current is { } ui) ui.Focus.IsOff = takes;
    }

    void StepAside(bool hides, EUnitType unit, EButtonInput button)
    {
        if (m_Hidden == hides) return;
        m_Hidden = hides;
        if (m_RightHandCanvasGrp != null) m_RightHandCanvasGrp.Interactable = !hides;
        if (hides)
        {
            m_Aside.Clear();
            for (int i = 1; i <= 3; i++)
                if (unit != EUnitType.Avatar + i) m_Aside.Add($"FadingButton{i}");
            if (button != EButtonInput.Main && m_VoduzMainAttackAction is { Object.Active: true }) m_Aside.Add("FadingWeaponButton");
            if (button != EButtonInput.Ultimate && m_VoduzUltimateAction is { Object.Active: true }) m_Aside.Add("FadingUltimateButton");
        }
        AnimActivator.PlayMultipleAnimations(Object, m_Aside, mirrored: !hides);
    }
}
