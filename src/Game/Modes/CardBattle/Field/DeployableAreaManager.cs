using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Field;

/// <summary>Knows where each side's buddies appear: the areas below it belong to the sides in their order.</summary>
public sealed class DeployableAreaManager : TQBehaviourPersistantSingleton<DeployableAreaManager>
{
    List<DeployableArea> m_DeployableAreas = [];

    protected override bool IsPersitantAcrossScene => false;

    public DeployableArea? GetMatchingDeployableArea(ETeamIndex team)
    {
        if (m_DeployableAreas.IsInRange((int)team)) return m_DeployableAreas[(int)team];
        TQLog.Error($"Can't find a matching DeployableArea for : {team}");
        return null;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_DeployableAreas = [.. Object.GetAll<DeployableArea>(includeInactive: true)];
    }
}
