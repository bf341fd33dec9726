using PawBrawl.App.Timing;
using PawBrawl.Data.Saves;
using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Teams;
using PawBrawl.Services.Screens;
using PawBrawl.Tutorials.Layer;
using PawBrawl.Tutorials.Menus;

namespace PawBrawl.Modes.CardBattle.Lessons;

/// <summary>
/// Three lessons in the player's first card battle: cards, combos, the bolt. Time stands still while the doctor speaks, and the other
/// side waits for the first card. They end with the battle, or when the player wants no more of them.
/// </summary>
public sealed class CardLessons : TQBehaviour
{
    /// <summary>Seconds in which one sees what one has just done.</summary>
    const float c_Breath = 1.2f;

    PBCardBattleFTUEMenuState m_Menu = null!;
    int m_Lesson;

    /// <summary>From the end of one task until the next one stands there.</summary>
    bool m_IsBetween = true;
    bool m_StopsTime;
    TimeSpan m_TimeLeft;

    TeamBattleData Team { get; } = InGameBattleState.LocalPlayerData!.Team;

    /// <summary>For who does not know them yet, once the battle can be seen.</summary>
    public static void BeginIfNew()
    {
        if (ProgressionSave.KnowsCards) return;
        CoroutineManager.DelayUntil(static () => InGameBattleState.BattleData is { Started: true } && !BlackFader.IsFading, static () =>
        {
            if (InGameBattleState.BattleData is { Ended: false } && !BattleManager.Instance.PlaysItself) BattleManager.Instance.Object.GetOrAdd<CardLessons>();
        });
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        BattleManager.Instance.IsRivalWaiting = true;
        m_Menu = PBFTUEInstructionMenuState.Begin<PBCardBattleFTUEMenuState>(this, "FTUE_CardBattle");
        m_Menu.OnInitializationComplete += () => Say("Cards", EDrZavaruzaExpression.Standard, "TaskCard", "BuddyCard1");
        m_Menu.Skipped += Finish;
        Team.OnCardPlayed += OnCardPlayed;
        Team.OnComboChanged += OnComboChanged;
        Team.OnUltimateUsed += OnUltimateUsed;
        BattleData.OnBattleEnd += OnBattleEnd;
    }

    /// <summary>The battle's own clock waits for no pause: whoever reads slowly would lose by it.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_StopsTime && InGameBattleState.BattleData is { Ended: false } battle) battle.CheatTimer(m_TimeLeft);
    }

    protected override void OnDestroyed()
    {
        StopTime(false);
        if (BattleManager.IsInstanciated) BattleManager.Instance.IsRivalWaiting = false;
        Team.OnCardPlayed -= OnCardPlayed;
        Team.OnComboChanged -= OnComboChanged;
        Team.OnUltimateUsed -= OnUltimateUsed;
        BattleData.OnBattleEnd -= OnBattleEnd;
        base.OnDestroyed();
    }

    void OnBattleEnd(BattleData battle, TeamBattleData winner) => Finish();

    void Finish()
    {
        ProgressionSave.KnowsCards = true;
        Destroy();
    }

    void OnCardPlayed(TeamBattleData team, BattlePlayerData player, BuddyCardData card, bool ultimate)
    {
        BattleManager.Instance.IsRivalWaiting = false;
        Done(0, "Signs", EDrZavaruzaExpression.Excited, "TaskCombo", "Linked");
    }

    void OnComboChanged(TeamBattleData team, int combo)
    {
        if (combo < 2) return;
        Done(1, "Bolt", EDrZavaruzaExpression.Cheeky, "TaskBolt", "UltimateUI");
        // The lesson fills the meter, so that the player can try the ultimate at once.
        if (m_Lesson == 2) Team.CheatFillUltimateMeter();
    }

    void OnUltimateUsed(TeamBattleData team) => Done(2, "Done", EDrZavaruzaExpression.Proud, null, null);

    void Done(int lesson, string next, EDrZavaruzaExpression face, string? task, string? pointAt)
    {
        if (m_Lesson != lesson || m_IsBetween) return;
        m_Lesson++;
        m_IsBetween = true;
        m_Menu.PointAt(null);
        m_Menu.TaskDone();
        CoroutineManager.Delay(c_Breath, () => Say(next, face, task, pointAt), this);
    }

    void Say(string words, EDrZavaruzaExpression face, string? task, string? pointAt)
    {
        StopTime(true);
        new FTUESpeech(m_Menu, [new(words, EFTUELocalizationKey.FTUECardBattle, face)], () => m_Menu.HideInstruction(() =>
        {
            // The battle may have ended with the words still open.
            if (this == null) return;
            StopTime(false);
            m_IsBetween = false;
            if (task != null) m_Menu.SetTask("FTUECardBattle_" + task);
            if (pointAt != null) m_Menu.PointAt(BattleManager.Instance.BattleUI!.Object.FindAll(pointAt).FirstOrDefault(static control => control.ActiveInHierarchy));
        }), hasArrows: false).Begin();
    }

    void StopTime(bool stops)
    {
        if (m_StopsTime == stops) return;
        m_StopsTime = stops;
        m_TimeLeft = InGameBattleState.BattleData?.Timer ?? default;
        TimeModule.PauseTime(stops);
    }
}
