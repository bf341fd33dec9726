using PawBrawl.App.Flow;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Flow;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>Before a duel: both teams, of which the player can change his own. Whom he sees is whom he meets.</summary>
[StateOf<GameAppState>]
public sealed class StartDuelMenuState() : StartBattleMenuState(EAppState.StartDuel)
{
    const int c_Rivals = 4;

    EBuddy[] m_Rivals = [];
    string? m_RivalName;
    Action? m_OnStart;

    protected override EBattleMode Mode => EBattleMode.PVP;

    /// <param name="seen">Those of the rival's team whom the player knows already; lot draws the others.</param>
    /// <param name="rivalName">None for a rival without a name.</param>
    /// <param name="onStart">Called when the player goes into the duel, right before the land is left.</param>
    public static void Show(FSM fsm, IReadOnlyList<EBuddy> seen, string? rivalName = null, Action? onStart = null, Action? onExitState = null)
    {
        var species = Enumerable.Range(0, (int)EBuddy.Count).Select(static species => (EBuddy)species).ToList();
        species.Randomize();
        if (Open<StartDuelMenuState>(fsm, EAppState.StartDuel, onExitState) is { } menu)
            (menu.m_Rivals, menu.m_RivalName, menu.m_OnStart) = ([.. seen.Union(species).Take(c_Rivals)], rivalName, onStart);
    }

    /// <summary>From his teams, which he may have changed.</summary>
    public override void BackToFront()
    {
        base.BackToFront();
        m_PartyTeamsRdr?.ReadAgain();
        ShowReady();
    }

    public override void StartBattle()
    {
        m_OnStart?.Invoke();
        WriteValue(BattleManager.c_OpponentTeam, m_Rivals);
        base.StartBattle();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_RivalName != null) m_EnemyNameText.Value = m_RivalName;
        // Who has not had them gets them in any case.
        FindGameObject(out _, c_Lessons, setActive: ProgressionSave.KnowsCards);
        foreach (var (i, rival) in m_Rivals.Index())
        {
            var card = m_GuiPrefab!.Find($"Rival{i + 1}")!;
            BuddyPortrait.Show(card.Find("BuddyAvatar")?.Get<Image>(), rival);
            card.Find("BuddyName")!.Get<Text>()!.Value = Localization.GetLocalizedText(rival.ToString());
        }
    }

    protected override bool OnUIButton(Button button)
    {
        if (button.Name == "ChangeButton") PartyMenuState.Show(Fsm!);
        else if (button.Name == c_Lessons)
        {
            ProgressionSave.KnowsCards = false;
            StartBattle();
        }
        else return base.OnUIButton(button);
        return true;
    }
}
