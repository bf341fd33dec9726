using PawBrawl.App.Cameras;
using PawBrawl.Engine.Graphics;
using PawBrawl.Services.Input;
using PawBrawl.UI.Events;

namespace PawBrawl.App.Screens;

/// <summary>
/// Base of every screen and mode. It brings an interface template, hears its controls, and opens and closes with all input
/// locked. A state that has one calls <see cref="LoadPrefab(EBundle, string?)"/> before the base's Enter and
/// <see cref="UnloadPrefab"/> after its Exit.
/// </summary>
public abstract partial class GenericAppState(object reference) : FSMState(reference)
{
    /// <summary>Outlives the state: whoever has locked input through it can still unlock it.</summary>
    RegisterUI? m_RegisterUI;

    /// <summary>Reports controls that were never registered when the template goes.</summary>
    protected bool m_LogUnregisteredObjects = true;

    /// <summary>Plays the template's opening animation.</summary>
    protected bool m_PlayAnimAtEnter;

    /// <summary>Also plays it when the state is hidden and shown again.</summary>
    protected bool m_PlayAnimWhenHidden;

    protected EBackBehaviour m_BackgroundBehaviour = EBackBehaviour.Inactive;

    /// <summary>The state has left.</summary>
    public event Action? OnExitState;

    /// <summary>Covers the whole screen, so that those below may stop drawing.</summary>
    public bool IsFullscreenState { get; protected set; } = true;

    /// <summary>The machine of the running game, for whoever is not part of it.</summary>
    public static FSM? GameParentFsm { get; set; }

    protected void MarkGameParentFsm() => GameParentFsm = Fsm;

    public override void Initialize()
    {
        base.Initialize();
        m_RegisterUI = AddTQComponent<RegisterUI>();
        m_RegisterUI.InitializeCallbacks(
            b => { if (!IsUnsafeUIEvent) OnUIButton(b); },
            (t, on) => { if (!IsUnsafeUIEvent) OnUIToggle(t, on); },
            (f, text) => { if (!IsUnsafeUIEvent) OnUIInputField(f, text); },
            (s, value) => { if (!IsUnsafeUIEvent) OnUISlider(s, value); },
            (d, index) => { if (!IsUnsafeUIEvent) OnUIDropDown(d, index); });
    }

    public override void Shutdown()
    {
        base.Shutdown();
        UnloadPrefab();
    }

    public override void Enter()
    {
        base.Enter();
        CheatActivator.OnCheatActivated += UpdateCheatActivated;
        CheatActivator.OnCheatDeactivated += UpdateCheatActivated;
        UpdateCheatActivated();
        if (m_PlayAnimAtEnter)
            PlayLockedAnimations("", false, () =>
            {
                TellCovered();
                OnEnterAnimationHasEnded();
            }, true);
        else TellCovered();
        CameraManager.OnCameraChanged += OnCameraChanged;
    }

    public override void Exit()
    {
        base.Exit();
        CheatActivator.OnCheatActivated -= UpdateCheatActivated;
        CheatActivator.OnCheatDeactivated -= UpdateCheatActivated;
        CameraManager.OnCameraChanged -= OnCameraChanged;
        OnExitState?.Invoke();
    }

    public override void FrontToBack()
    {
        base.FrontToBack();
        Show(false);
    }

    public override void BackToFront()
    {
        base.BackToFront();
        Show(true);
    }

    public override void FrontToBackPostFadeIn()
    {
        base.FrontToBackPostFadeIn();
        if (m_BackgroundBehaviour == EBackBehaviour.HiddenOnPostFade) m_GuiPrefab.Live()?.SetActive(false);
    }

    public override void BackToFrontPreFadeOut()
    {
        base.BackToFrontPreFadeOut();
        if (m_BackgroundBehaviour == EBackBehaviour.HiddenOnPostFade) m_GuiPrefab.Live()?.SetActive(true);
    }

    /// <summary>A state above this one covers the whole screen.</summary>
    protected bool CheckStateHiddenByFullscreenState()
    {
        foreach (var entry in Fsm?.StateStack ?? [])
            if (entry.State is GenericAppState top) return top != this && top.IsFullscreenState;
        return false;
    }

    /// <summary>The opening animation has ended; not called for states without one.</summary>
    protected virtual void OnEnterAnimationHasEnded() { }

    /// <summary>The state's interface is there, or cheats were switched on meanwhile.</summary>
    protected virtual void OnCheatActivated() { }

    void TellCovered()
    {
        if (Fsm != null) Fsm.FrontToBackPostFadeIn();
        else TQLog.Warning("FSM is null", this);
    }

    void UpdateCheatActivated()
    {
        ShowCheatActivated();
        if (CheatActivator.CheatEnabled) OnCheatActivated();
    }

    /// <summary>Its controls are heard already, whether they are seen or not.</summary>
    void ShowCheatActivated()
    {
        if (m_GuiPrefab.Live()?.Find("CheatActivated") is { } mark)
        {
            mark.SetActive(CheatActivator.CheatEnabled);
            mark.SiblingIndex = int.MaxValue;
        }
    }

    void OnCameraChanged(Camera? camera) => UpdateSortingLayer();
}
