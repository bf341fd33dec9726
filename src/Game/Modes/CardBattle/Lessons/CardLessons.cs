using PawBrawl.App.Flow;
using PawBrawl.App.Timing;
using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Teams;
using PawBrawl.Tutorials.Hand;
using PawBrawl.Tutorials.Layer;
using PawBrawl.Tutorials.Menus;

namespace PawBrawl.Modes.CardBattle.Lessons;

/// <summary>The words over a card battle.</summary>
public sealed class PBCardBattleFTUEMenuState() : PBFTUEInstructionMenuState(EAppState.PBCardBattleFTUEMenu)
{
    ObjectiveFTUERenderer? m_Objective;
    SceneObject? m_Template;
    TutorialInput? m_Hand;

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

/// <summary>Three lessons in the first card battle: cards, combos, the bolt. Time stands still while the doctor speaks.</summary>
public sealed class CardLessons : TQBehaviour
{
    PBCardBattleFTUEMenuState m_Menu = null!;
    int m_Lesson;
    bool m_Speaks;

    TeamBattleData Team { get; } = InGameBattleState.LocalPlayerData!.Team;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Menu = PBFTUEInstructionMenuState.Begin<PBCardBattleFTUEMenuState>(this, "FTUE_CardBattle");
        m_Menu.OnInitializationComplete += () => Say("Cards", EDrZavaruzaExpression.Standard, "TaskCard", "BuddyCard1");
        Team.OnCardPlayed += OnCardPlayed;
        Team.OnComboChanged += OnComboChanged;
        Team.OnUltimateUsed += OnUltimateUsed;
    }

    protected override void OnDestroyed()
    {
        if (m_Speaks) TimeModule.PauseTime(false);
        Team.OnCardPlayed -= OnCardPlayed;
        Team.OnComboChanged -= OnComboChanged;
        Team.OnUltimateUsed -= OnUltimateUsed;
        base.OnDestroyed();
    }

    void OnCardPlayed(TeamBattleData team, BattlePlayerData player, BuddyCardData card, bool ultimate) => Done(0, "Signs", EDrZavaruzaExpression.Excited, "TaskCombo", "Linked");

    void OnComboChanged(TeamBattleData team, int combo)
    {
        if (combo < 2) return;
        Done(1, "Bolt", EDrZavaruzaExpression.Cheeky, "TaskBolt", "UltimateUI");
        // The first one is a present, so that nobody waits for it.
        if (m_Lesson == 2) Team.CheatFillUltimateMeter();
    }

    void OnUltimateUsed(TeamBattleData team) => Done(2, "Done", EDrZavaruzaExpression.Proud, null, null);

    void Done(int lesson, string next, EDrZavaruzaExpression face, string? task, string? pointAt)
    {
        if (m_Lesson != lesson || m_Speaks) return;
        m_Lesson++;
        m_Menu.PointAt(null);
        m_Menu.TaskDone();
        CoroutineManager.Delay(1.2f, () => Say(next, face, task, pointAt));
    }

    void Say(string words, EDrZavaruzaExpression face, string? task, string? pointAt)
    {
        m_Speaks = true;
        TimeModule.PauseTime(true);
        new FTUESpeech(m_Menu, [new(words, EFTUELocalizationKey.FTUECardBattle, face)], () => m_Menu.HideInstruction(() =>
        {
            m_Speaks = false;
            TimeModule.PauseTime(false);
            if (task != null) m_Menu.SetTask("FTUECardBattle_" + task);
            if (pointAt != null) m_Menu.PointAt(BattleManager.Instance.BattleUI!.Object.FindAll(pointAt).FirstOrDefault(static control => control.ActiveInHierarchy));
        }), hasArrows: false).Begin();
    }
}
