using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Fighters.Zones;

/// <summary>Entities of some teams, or of all others.</summary>
public sealed class ZoneFilterTeam : ZoneFilter
{
    readonly List<EPawBrawlTeam> m_Teams = [];
    bool m_ModeBlackList, m_AcceptTeamNone;

    /// <param name="blackList">The given teams are those that do not count.</param>
    /// <param name="acceptTeamNone">What belongs to nobody counts, such as crystals.</param>
    public void SetFilter(EPawBrawlTeam[] teams, bool blackList, bool acceptTeamNone)
    {
        m_Teams.Clear();
        m_Teams.AddRange(teams);
        (m_ModeBlackList, m_AcceptTeamNone) = (blackList, acceptTeamNone);
    }

    public void SetFilter(EPawBrawlTeam team, bool blackList, bool acceptTeamNone) => SetFilter([team], blackList, acceptTeamNone);

    /// <summary>Follows somebody who changes teams.</summary>
    public void SetTeam(EPawBrawlTeam team)
    {
        m_Teams.Clear();
        m_Teams.Add(team);
    }

    public bool TeamIsAuthorized(EPawBrawlTeam team) => m_Teams.Contains(team) != m_ModeBlackList;

    public override bool IsAccepted(EntityNetworker entity) =>
        entity.InNetworkPipeline && (entity.Team == EPawBrawlTeam.None ? m_AcceptTeamNone : TeamIsAuthorized(entity.Team));
}
