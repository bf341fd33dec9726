using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Arena;

/// <summary>A deposit of the tutorial, which says when it comes and when it has served. It never returns by itself.</summary>
public sealed class FTUECrystalNetworker : CrystalBaseNetworker
{
    /// <summary>0 for as many as in every tutorial.</summary>
    [Setting] int m_OverrideCapacity;
    [Setting] bool m_IsEmptyOncePlayerReachObjective, m_IsWaitingPlayerReachStepToSpawn;

    public bool IsEmptyOncePlayerReachObjective => m_IsEmptyOncePlayerReachObjective;

    /// <summary>The player has what he was to fetch.</summary>
    public void PlayerReachObjective()
    {
        if (m_IsEmptyOncePlayerReachObjective) DestroyMine();
    }

    /// <summary>A step of the tutorial wants it.</summary>
    public void SpawnMine()
    {
        RespawnMine();
        Fill();
    }

    protected override void InitStats()
    {
        base.InitStats();
        if (m_IsWaitingPlayerReachStepToSpawn)
        {
            m_IsWaitingPlayerReachStepToSpawn = false;
            DestroyMine(noFX: true);
        }
        else Fill();
        Team = EPawBrawlTeam.Neutral;
        RespawnAfterDelay = false;
    }

    void Fill() => Fill(m_OverrideCapacity >= 1 ? m_OverrideCapacity : MatchSettingsRSD.Instance.FTUECrystalDeposit);
}
