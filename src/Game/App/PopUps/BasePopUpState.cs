using PawBrawl.App.Flow;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Buttons;

namespace PawBrawl.App.PopUps;

/// <summary>Base of the common pop-ups: loads a template of their folder and turns presses into answers.</summary>
public abstract class BasePopUpState : PopupMenuState
{
    /// <summary>All but the shade over the screen.</summary>
    static readonly string[] s_Parts = ["Sheet", "Light"];

    protected PopUpRenderer? m_PopUpRenderer;

    /// <summary>The template, and one that replaces it for one showing.</summary>
    protected string m_PopUpName = "YesNoPopUp", m_VariantPopUpName = "";

    protected BasePopUpState(object reference) : base(reference) => m_PrefabPath = "Common/PopUps/";

    protected abstract void OnPopUpButton(EPopUpButton button);
    protected virtual void OnPopUpToggle(bool onOff) { }

    public override void Enter()
    {
        bool isLoaded = m_VariantPopUpName.Length > 0 && LoadPrefab(m_VariantPopUpName, EBundle.UI) || LoadPrefab(m_PopUpName, EBundle.UI);
        base.Enter();
        // Without a template there is no button to close it by.
        if (!isLoaded) EndState();
        ActivateParentGuiPrefab<GameAppState>(false);
    }

    public override void Exit()
    {
        ActivateParentGuiPrefab<GameAppState>(true);
        m_PopUpRenderer?.Shutdown();
        m_PopUpRenderer = null;
        base.Exit();
        UnloadPrefab();
        m_VariantPopUpName = "";
    }

    /// <summary>Another one lies over it: its own sheet waits out of sight, or both would shine through one another.</summary>
    public override void FrontToBack()
    {
        base.FrontToBack();
        ShowSheet(false);
    }

    public override void BackToFront()
    {
        ShowSheet(true);
        base.BackToFront();
    }

    void ShowSheet(bool isVisible)
    {
        foreach (string part in s_Parts) m_GuiPrefab.Live()?.Find(part)?.SetActive(isVisible);
    }

    /// <summary>Nothing replaces a pop-up: requests wait until it is closed.</summary>
    public override bool CanMoveTo(FSMState? nextState) => false;

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        m_PopUpRenderer = new PopUpRenderer(m_GuiPrefab!);
        m_PopUpRenderer.Initialize();
        m_PopUpRenderer.OnPopUpButton += OnPopUpButton;
        m_PopUpRenderer.OnPopUpToggle += OnPopUpToggle;
    }

    protected override bool OnUIButton(Button button) => base.OnUIButton(button) || m_PopUpRenderer?.OnUIButton(button) == true;
    protected override bool OnUIToggle(Toggle toggle, bool onOff) => base.OnUIToggle(toggle, onOff) || m_PopUpRenderer?.OnUIToggle(toggle, onOff) == true;

    /// <summary>Asks the machine to show this pop-up over whatever runs.</summary>
    protected void Open()
    {
        if (Fsm != null && !Fsm.IsNextState(Reference)) Fsm.SetState(Reference, FSM.EQueue.Push, FSM.EStack.Push, true);
    }
}
