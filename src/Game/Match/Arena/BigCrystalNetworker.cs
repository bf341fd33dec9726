using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Arena;

/// <summary>The rich deposit. It appears once the rules' number of others have been broken.</summary>
public sealed class BigCrystalNetworker : CrystalBaseNetworker
{
    int m_CrystalDestroyedCount;

    protected override void InitStats()
    {
        base.InitStats();
        Fill(MatchSettingsRSD.Instance.BigCrystalDeposit + CrystalPlayerIncreaser);
        Team = EPawBrawlTeam.Neutral;
    }

    protected override void SpawnedReady()
    {
        base.SpawnedReady();
        if (HasStateAuthority && GameRules.Current is { Gameplay.BigCrystalSpawnCount: > 0 }) InitApparitionAfterOtherCrystalDestruction();
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        StopCounting();
    }

    void InitApparitionAfterOtherCrystalDestruction()
    {
        if (!IsFollowed) return;
        Disable();
        OnBroken += FireCrystalDestroyed;
    }

    void FireCrystalDestroyed(CrystalBaseNetworker crystal)
    {
        if (!IsDisabled || crystal == this || ++m_CrystalDestroyedCount < GameRules.Current!.Gameplay.BigCrystalSpawnCount) return;
        StopCounting();
        Enable(noFX: false); // as every client sees it
    }

    void StopCounting() => OnBroken -= FireCrystalDestroyed;
}
