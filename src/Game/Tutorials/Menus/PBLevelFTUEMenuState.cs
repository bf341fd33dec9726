using PawBrawl.App.Flow;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Hud.Buddies;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Tutorials.Hand;

namespace PawBrawl.Tutorials.Menus;

/// <summary>The lessons of the training level: besides words there is a task, and hands on the controls of the match.</summary>
public sealed class PBLevelFTUEMenuState : PBFTUEInstructionMenuState
{
    SceneObject? m_ObjectiveTemplate, m_JoystickAnimPositionEnd;
    ObjectiveFTUERenderer? m_ObjectiveRenderer;
    TutorialMoveKeys? m_MoveKeys;
    bool m_ShowsHowToWalk;
    TutorialInput? m_JoystickDragAnim, m_MainButtonAttackClickAnim, m_BuddyInvoker1ClickAnim, m_BuddyInvoker2ClickAnim, m_BuddyInvoker3ClickAnim;

    public PBLevelFTUEMenuState() : base(EAppState.PBLevelFTUEMenu) => (m_PausesForQuestion, m_Breath) = (true, c_Breath);

    /// <summary>How to walk, with what the player has in his hands.</summary>
    public void HighlightJoystick(bool active)
    {
        m_ShowsHowToWalk = active;
        if (active) return;
        StopHand(ref m_JoystickDragAnim);
        StopHand(ref m_MoveKeys);
    }

    public void HighlightMainAttackButton(bool active) => Highlight(ref m_MainButtonAttackClickAnim, active, PawBrawlUI.Instance.Live()?.VoduzMainAttackAction.Live()?.Object);
    public void HighlightBuddyInvoker1(bool active) => Highlight(ref m_BuddyInvoker1ClickAnim, active, InvokerOf(EUnitType.Buddy1));
    public void HighlightBuddyInvoker2(bool active) => Highlight(ref m_BuddyInvoker2ClickAnim, active, InvokerOf(EUnitType.Buddy2));
    public void HighlightBuddyInvoker3(bool active) => Highlight(ref m_BuddyInvoker3ClickAnim, active, InvokerOf(EUnitType.Buddy3));

    /// <summary>The next task, not shown yet.</summary>
    /// <param name="toReach">None for a task that is not counted.</param>
    public void SetUpObjective(string information, string? progression = null, string? toReach = null)
    {
        if (m_ObjectiveRenderer is not { } objective || m_ObjectiveTemplate == null) return;
        objective.Drop();
        objective.InstantiateTemplate(m_ObjectiveTemplate, active: false);
        objective.SetObjectiveInformation(information);
        objective.SetObjectiveProgression(progression, toReach);
    }

    public void ShowObjective() => m_ObjectiveRenderer?.ShowObjective();
    public void UpdateObjectiveInformation(string information) => m_ObjectiveRenderer?.SetObjectiveInformation(information);
    public void SetObjectiveProgression(string? progression, string? toReach) => m_ObjectiveRenderer?.SetObjectiveProgression(progression, toReach);
    public void UpdateObjectiveProgression(string progression) => m_ObjectiveRenderer?.UpdateObjectiveProgression(progression);
    public void HideObjective() => m_ObjectiveRenderer?.HideObjective();

    /// <param name="delayBeforeHiding">Seconds.</param>
    public void ObjectiveCleared(float delayBeforeHiding) => m_ObjectiveRenderer?.ObjectiveCleared(delayBeforeHiding);

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (m_ShowsHowToWalk && !IsFTUEPaused && PawBrawlUI.Instance.Live() is { } controls) ShowHowToWalk(controls);
    }

    protected override void FindComponents()
    {
        base.FindComponents();
        m_JoystickAnimPositionEnd = m_GuiPrefab!.Find("JoystickAnimPositionEnd");
        m_ObjectiveTemplate = m_GuiPrefab.Find("Objective");
        if (m_ObjectiveTemplate == null) return;
        m_ObjectiveTemplate.SetActive(false);
        m_ObjectiveRenderer = AddStateRenderer<ObjectiveFTUERenderer>(m_ObjectiveTemplate.Parent);
    }

    /// <summary>Without a finger there is no stick on the screen to point at.</summary>
    void ShowHowToWalk(PawBrawlUI controls)
    {
        if (controls.Device != EControlDevice.Touch)
        {
            StopHand(ref m_JoystickDragAnim);
            m_MoveKeys = m_MoveKeys.Live() ?? Keep(TutorialMoveKeys.Show());
            m_MoveKeys.Live()?.Use(controls.Device);
        }
        else if (m_JoystickAnimPositionEnd != null && controls.Joystick.Live() is { } stick)
        {
            StopHand(ref m_MoveKeys);
            m_JoystickDragAnim = m_JoystickDragAnim.Live() ?? Keep(TutorialInput.DragBetween(stick.Object, m_JoystickAnimPositionEnd, 0));
        }
    }

    static SceneObject? InvokerOf(EUnitType unit) => BuddyInvokerManager.Instance.Live()?.InvokerBtns.GetValueOrDefault(unit).Live()?.Object;
}
