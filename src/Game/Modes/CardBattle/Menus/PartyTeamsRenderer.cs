using PawBrawl.App.Panels;
using PawBrawl.Data.Collection;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>A tab for each of the player's five teams. Those that he does not have yet are made.</summary>
public sealed class PartyTeamsRenderer : StateRenderer
{
    const int c_TeamCount = 5;

    TabsRenderer? m_TabsRdr;

    public event Action<TeamData>? OnSelectedTeamChanged;
    public event BuddiesListRenderer.OnBuddyCardSelectionChangedHandler? OnCardSelectionChanged;

    public PartyTeamContentTabRenderer? CurrentTeamRenderer => m_TabsRdr?.CurrentSelectedTab as PartyTeamContentTabRenderer;

    /// <summary>They may have been changed elsewhere.</summary>
    public void ReadAgain()
    {
        foreach (var tab in m_TabsRdr?.TabsContentRenderers.OfType<PartyTeamContentTabRenderer>() ?? []) tab.Team = DataManager.GetData<TeamData>(tab.Team.ID);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        if (!FindGameObject(out var area, "TabsArea", setActive: true)) return;
        GenerateTeamTabs(area);
        m_TabsRdr = AddStateRenderer<TabsRenderer>(area);
        m_TabsRdr.OnTabChanged += OnTabChanged;
        var teams = DataManager.MyPlayerTeams;
        int counter = 0;
        m_TabsRdr.RegisterTabs(panel =>
        {
            var tab = m_TabsRdr.AddContent<PartyTeamContentTabRenderer>(panel);
            tab.Team = counter < teams.Count ? teams[counter] : CreateNewTeam(counter);
            tab.OnCardSelectionChanged += (card, value) => OnCardSelectionChanged?.Invoke(card, value);
            counter++;
            return tab;
        });
    }

    static void GenerateTeamTabs(SceneObject area)
    {
        foreach (string name in (ReadOnlySpan<string>)["TabTemplate", "TabContentTemplate"])
        {
            if (!Finder.FindGameObject(out var template, area, name, setActive: false)) continue;
            for (int i = 1; i <= c_TeamCount; i++)
            {
                var copy = template.Copy(template.Parent);
                copy.Name = $"Team_{i:00}";
                copy.SetActive(true);
                if (copy.GetBelow<Text>(includeInactive: true) is { } number && copy.Get<Toggle>() != null) number.Value = i.ToString();
            }
        }
    }

    static TeamData CreateNewTeam(int teamIndex)
    {
        var team = new TeamData
        {
            ID = Guid.NewGuid().ToString(), OwnerID = DataManager.MyPlayerID, TeamOrder = teamIndex,
            DisplayName = $"{Localization.GetLocalizedText("Squad")} {teamIndex + 1:00}",
        };
        DataManager.SetData(team);
        return team;
    }

    void OnTabChanged(TabsContentRenderer tab)
    {
        if (tab is PartyTeamContentTabRenderer team) OnSelectedTeamChanged?.Invoke(team.Team);
    }
}
