using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.Screens;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>The player's teams. Two presses change one: on a place, then on who shall stand there.</summary>
[StateOf<GameAppState>]
public sealed class PartyMenuState : MenuState
{
    const int c_TeamsTab = 0, c_BuddiesTab = 1;

    TabsRenderer? m_TabsRdr;
    PartyTeamsContentTabRenderer? m_PartyRdr;
    PartyBuddiesContentTabRenderer? m_BuddiesRdr;
    BaseBuddyCardRenderer? m_TeamCardToSwap;

    public PartyMenuState() : base(EAppState.PartyMenu) => (m_PrefabPath, m_LogUnregisteredObjects, m_BackgroundBehaviour) = ("Menu/Party/", false, EBackBehaviour.Hidden);

    public static void Show(FSM fsm, Action? onExitState = null) => Open<PartyMenuState>(fsm, EAppState.PartyMenu, onExitState);

    public override void Enter()
    {
        FirstVisit.Begin();
        LoadPrefab(EBundle.UI);
        base.Enter();
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }

    public override void Exit()
    {
        base.Exit();
        RemoveStateRenderer(ref m_TabsRdr);
        (m_PartyRdr, m_BuddiesRdr, m_TeamCardToSwap) = (null, null, null);
        UnloadPrefab();
        ProgressionSave.ApplySave();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (!FindGameObject(out var area, "TabsArea", setActive: true)) return;
        m_TabsRdr = AddStateRenderer<TabsRenderer>(area);
        m_TabsRdr.RegisterTabs(CreateTab);
        if (m_PartyRdr?.PartyTeamsRenderer.CurrentTeamRenderer is { } team) m_BuddiesRdr?.InitializeTeam(team.Team);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("Back")) return false;
        CloseWithAnim();
        return true;
    }

    TabsContentRenderer? CreateTab(SceneObject panel)
    {
        if (panel.Name.Contains("Party"))
        {
            m_PartyRdr = m_TabsRdr!.AddContent<PartyTeamsContentTabRenderer>(panel);
            m_PartyRdr.PartyTeamsRenderer.OnSelectedTeamChanged += OnSelectedTeamChanged;
            m_PartyRdr.PartyTeamsRenderer.OnCardSelectionChanged += OnTeamCardSelectionChanged;
            return m_PartyRdr;
        }
        if (!panel.Name.Contains("Buddies")) return null;
        m_BuddiesRdr = m_TabsRdr!.AddContent<PartyBuddiesContentTabRenderer>(panel);
        m_BuddiesRdr.OnCardSelectionChanged += OnBuddiesCardSelectionChanged;
        return m_BuddiesRdr;
    }

    void OnSelectedTeamChanged(TeamData team)
    {
        if (m_BuddiesRdr != null) m_BuddiesRdr.Team = team;
    }

    void OnTeamCardSelectionChanged(BaseBuddyCardRenderer card, bool value)
    {
        if (!value) return;
        NextFrame(() =>
        {
            card.SilentSelected = false;
            m_TeamCardToSwap = card;
            m_BuddiesRdr!.SelectionMode = ESelectionMode.Swap;
            m_TabsRdr!.GoToTab(c_BuddiesTab);
        });
    }

    void OnBuddiesCardSelectionChanged(BaseBuddyCardRenderer card, bool value)
    {
        if (m_TeamCardToSwap == null)
        {
            // Without a place to fill nothing is chosen: the ticks say who is in the team.
            NextFrame(() => m_BuddiesRdr!.OnTeamChanged());
            return;
        }
        if (!value) return;
        m_PartyRdr?.PartyTeamsRenderer.CurrentTeamRenderer?.SwapBuddy(m_TeamCardToSwap.Data, card.Data);
        ProgressionSave.ApplySave();
        ResetSwapMode(card);
    }

    void ResetSwapMode(BaseBuddyCardRenderer card)
    {
        m_TeamCardToSwap = null;
        NextFrame(() =>
        {
            if (card is EmptyBuddyCardRenderer) card.SilentSelected = false;
            m_BuddiesRdr!.SelectionMode = ESelectionMode.Multiple;
            m_TabsRdr!.GoToTab(c_TeamsTab);
        });
    }

    /// <summary>A card that is just being pressed cannot go away.</summary>
    void NextFrame(Action done) => CoroutineManager.DelayOneFrame(() =>
    {
        if (Active && m_TabsRdr != null) done();
    });
}
