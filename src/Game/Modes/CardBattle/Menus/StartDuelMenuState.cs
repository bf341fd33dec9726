using PawBrawl.App.Flow;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Flow;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>Before a duel: both teams, of which the player can change his own. Whom he sees is whom he meets.</summary>
[StateOf<GameAppState>]
public sealed class StartDuelMenuState() : StartBattleMenuState(EAppState.StartDuel)
{
    const int c_Rivals = 4;

    EBuddy[] m_Rivals = [];

    protected override EBattleMode Mode => EBattleMode.PVP;

    public static void Show(FSM fsm, EBuddy[] seen, Action? onExitState = null)
    {
        var species = Enumerable.Range(0, (int)EBuddy.Count).Select(static species => (EBuddy)species).ToList();
        species.Randomize();
        if (Open<StartDuelMenuState>(fsm, EAppState.StartDuel, onExitState) is { } menu) menu.m_Rivals = [.. seen.Union(species).Take(c_Rivals)];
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
        WriteValue(BattleManager.c_OpponentTeam, m_Rivals);
        base.StartBattle();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_PartyTeamsRdr != null) m_PartyTeamsRdr.OnSelectedTeamChanged += _ => ShowReady();
        ShowReady();
        foreach (var (i, rival) in m_Rivals.Index())
        {
            var card = m_GuiPrefab!.Find($"Rival{i + 1}")!;
            BuddyPortrait.Show(card.Find("BuddyAvatar")?.Get<Image>(), rival);
            card.Find("BuddyName")!.Get<Text>()!.Value = Localization.GetLocalizedText(rival.ToString());
        }
    }

    protected override bool OnUIButton(Button button)
    {
        if (button.Name != "ChangeButton") return base.OnUIButton(button);
        PartyMenuState.Show(Fsm!);
        return true;
    }

    /// <summary>An empty team fights nobody.</summary>
    void ShowReady()
    {
        if (m_GuiPrefab.Live()?.Find("ValidButton")?.Get<Button>() is { } button)
            button.Interactable = m_PartyTeamsRdr?.CurrentTeamRenderer?.Slots.Any(static buddy => buddy.Species != EBuddy.None) == true;
    }
}
