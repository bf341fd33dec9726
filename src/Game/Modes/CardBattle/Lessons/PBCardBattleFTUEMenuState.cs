using PawBrawl.App.Flow;
using PawBrawl.Tutorials.Hand;
using PawBrawl.Tutorials.Menus;

namespace PawBrawl.Modes.CardBattle.Lessons;

/// <summary>The words over a card battle.</summary>
public sealed class PBCardBattleFTUEMenuState() : PBFTUEInstructionMenuState(EAppState.PBCardBattleFTUEMenu)
{
    ObjectiveFTUERenderer? m_Objective;
    SceneObject? m_Template;
    TutorialInput? m_Hand;

    /// <summary>The player goes on without these lessons. All others still come.</summary>
    public event Action? Skipped;

    public override void OpenPopupSkipFTUE() => Skipped?.Invoke();

    public void SetTask(string id)
    {
        if (m_Objective is not { } task || m_Template == null) return;
        task.Drop();
        task.InstantiateTemplate(m_Template, active: false);
        task.SetObjectiveInformation(Localization.GetLocalizedText(id));
        task.SetObjectiveProgression(null, null);
        task.ShowObjective();
    }

    /// <summary>Of all hands one; none with null.</summary>
    public void PointAt(SceneObject? control)
    {
        StopHand(ref m_Hand);
        m_Hand = PlayClickAnim(control);
    }

    public void TaskDone() => m_Objective?.ObjectiveCleared(1);

    protected override void FindComponents()
    {
        base.FindComponents();
        if ((m_Template = m_GuiPrefab!.Find("Objective")) is not { } template) return;
        template.SetActive(false);
        m_Objective = AddStateRenderer<ObjectiveFTUERenderer>(template.Parent);
    }
}
