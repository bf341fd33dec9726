using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>The party menu's second tab: all buddies, with a tick on those of the team. The first card is nobody.</summary>
public sealed class PartyBuddiesContentTabRenderer : TabsContentRenderer
{
    BuddiesListRenderer? m_Buddies;
    TeamData m_Team;

    public event BuddiesListRenderer.OnBuddyCardSelectionChangedHandler? OnCardSelectionChanged;

    public TeamData Team
    {
        get => m_Team;
        set
        {
            m_Team = value;
            OnTeamChanged();
        }
    }

    public ESelectionMode SelectionMode
    {
        get => m_Buddies?.SelectionMode ?? ESelectionMode.Swap;
        set
        {
            if (m_Buddies != null) m_Buddies.SelectionMode = value;
        }
    }

    public void InitializeTeam(TeamData team)
    {
        m_Team = team;
        m_Buddies = AddStateRenderer<BuddiesListRenderer>(Root);
        m_Buddies.OnCardSelectionChanged += (card, value) => OnCardSelectionChanged?.Invoke(card, value);
        m_Buddies.Initialize([new() { Species = EBuddy.None, RootSpecies = EBuddy.None }, .. DataManager.MyPlayerBuddies], DataManager.GetTeamBuddies(team.ID), mode: ESelectionMode.Swap);
    }

    public void OnTeamChanged()
    {
        if (m_Buddies != null) m_Buddies.SelectedCards = DataManager.GetTeamBuddies(m_Team.ID);
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        OnTeamChanged();
    }
}
