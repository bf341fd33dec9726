using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>The place where a raid's boss appears.</summary>
public sealed class BossSpawner : TQBehaviour
{
    protected override void OnCreate()
    {
        base.OnCreate();
        BattleData.OnBossSet += Spawn;
    }

    protected override void OnDestroyed()
    {
        BattleData.OnBossSet -= Spawn;
        base.OnDestroyed();
    }

    void Spawn(BattleData battle, BattleBossData bossData)
    {
        if (BossResourcesHelper.GenerateBoss(bossData.Boss) is not { } boss) return;
        boss.Object.SetParent(Object, keepWorld: false);
        boss.BattleCharacterData = bossData;
    }
}
