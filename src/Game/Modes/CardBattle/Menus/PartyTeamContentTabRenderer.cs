using PawBrawl.App.Panels;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>One team with its six places. Every change is stored at once.</summary>
public sealed class PartyTeamContentTabRenderer : TabsContentRenderer
{
    const int c_BuddiesPerTeam = 6;

    readonly OrderedDictionary<BuddyData, TeamBuddyLinkData> m_BuddyToLink = [];
    BuddiesListRenderer m_Buddies = null!;
    InputField m_TeamNameInputfield = null!;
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

    /// <summary>Who stands in the places, with nobody in the empty ones.</summary>
    public IReadOnlyList<BuddyData> Slots => m_Buddies.Cards;

    /// <summary>Puts a buddy into the place of another one. One that has a place in the team already changes places with him.</summary>
    public void SwapBuddy(BuddyData prevBuddy, BuddyData newBuddy)
    {
        if (string.IsNullOrEmpty(prevBuddy.ID))
        {
            AddBuddy(newBuddy);
            return;
        }
        var slots = m_Buddies.Cards.ToList();
        int idx = slots.IndexOf(prevBuddy), from = IndexOf(slots, newBuddy);
        if (idx < 0 || idx == from) return;
        Unlink(prevBuddy);
        if (from >= 0)
        {
            Unlink(slots[from]);
            ReplaceBuddyAt(slots, prevBuddy, from);
        }
        ReplaceBuddyAt(slots, newBuddy, idx);
    }

    /// <summary>Into the first empty place, if there is one.</summary>
    public void AddBuddy(BuddyData newBuddy)
    {
        var slots = m_Buddies.Cards.ToList();
        int idx = slots.FindIndex(static buddy => buddy.Species == EBuddy.None);
        if (idx < 0 || IndexOf(slots, newBuddy) >= 0) return;
        Unlink(slots[idx]);
        ReplaceBuddyAt(slots, newBuddy, idx);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_Buddies = AddStateRenderer<BuddiesListRenderer>(Root);
        m_Buddies.ShowCustomCard = true;
        m_Buddies.OnCardSelectionChanged += (card, value) => OnCardSelectionChanged?.Invoke(card, value);
        if (FindComponent(out m_TeamNameInputfield, "TeamNameInputfield")) m_TeamNameInputfield.Ended += OnTeamNameEndEdit;
    }

    static int IndexOf(List<BuddyData> slots, BuddyData buddy) => string.IsNullOrEmpty(buddy.ID) ? -1 : slots.FindIndex(other => other.ID == buddy.ID);

    static BuddyData Nobody() => new() { ID = Guid.NewGuid().ToString(), Species = EBuddy.None, RootSpecies = EBuddy.None };

    static BuddyData GetBuddy(TeamBuddyLinkData link) => DataManager.GetData<BuddyData>(link.BuddyID) is { ID.Length: > 0 } buddy ? buddy : Nobody();

    void OnTeamChanged()
    {
        var links = DataManager.GetTeamBuddiesLink(m_Team.ID);
        m_BuddyToLink.Clear();
        for (int i = 0; i < c_BuddiesPerTeam; i++)
        {
            var link = links.Find(stored => stored.BuddyOrder == i) is { ID.Length: > 0 } found ? found : new TeamBuddyLinkData { BuddyOrder = i };
            var buddy = GetBuddy(link);
            m_BuddyToLink.Add(m_BuddyToLink.ContainsKey(buddy) ? Nobody() : buddy, link);
        }
        m_Buddies.Cards = [.. m_BuddyToLink.Keys];
        if (m_TeamNameInputfield != null) m_TeamNameInputfield.SetSilently(m_Team.DisplayName ?? "");
    }

    void OnTeamNameEndEdit(string name)
    {
        if (name == m_Team.DisplayName) return;
        m_Team.DisplayName = name;
        DataManager.SetData(m_Team);
        ProgressionSave.ApplySave();
    }

    void Unlink(BuddyData buddy)
    {
        if (!m_BuddyToLink.Remove(buddy, out var link)) return;
        if (!string.IsNullOrEmpty(link.ID)) DataManager.RemoveData(link);
    }

    void ReplaceBuddyAt(List<BuddyData> buddies, BuddyData newBuddy, int idx)
    {
        var link = new TeamBuddyLinkData { BuddyOrder = idx };
        if (newBuddy.Species == EBuddy.None || string.IsNullOrEmpty(newBuddy.ID)) newBuddy = Nobody();
        else
        {
            link = new() { ID = Guid.NewGuid().ToString(), TeamID = m_Team.ID, BuddyID = newBuddy.ID, BuddyOrder = idx };
            DataManager.SetData(link);
        }
        buddies[idx] = newBuddy;
        m_Buddies.SelectedCards = [];
        m_BuddyToLink[newBuddy] = link;
        // With two that change places, the second is not in the list yet.
        if (buddies.Distinct().Count() == buddies.Count) m_Buddies.Cards = buddies;
    }
}
